import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import type { TextPiece } from '../links/findLinks';
import { useTheme } from '../themes/useTheme';
import { VariantType } from './messageTypes';
import { type SearchRun, searchRuns } from './searchRuns';

interface MessageLinkProps {
  piece: TextPiece;
  searchWord?: string;
  autoEscape?: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

/** A link in a message. In several parts if the search has found something in it. */
export function MessageLink({ piece, searchWord, autoEscape, onPress, onLongPress }: MessageLinkProps) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.TextBubbleV2;
  const found = searchRuns(piece.text, searchWord, autoEscape);
  const runs: SearchRun[] =
    piece.kind === 'latlng'
      ? [
          {
            text: t('component_lib.text_bubblev2.open_map', 'Open map'),
            isHit: found.some(({ isHit }) => isHit),
          },
        ]
      : found;

  return (
    <View style={[ownStyles.row, runs.length > 1 && inOrder]}>
      {runs.map((run, index) => (
        <Pressable
          key={index}
          testID="textBubbleLink"
          // Not "link": for those, browsers handle the Enter key themselves, but this element has no address.
          role="button"
          onPress={onPress}
          onLongPress={onLongPress}
          delayLongPress={1500}
          style={ownStyles.target}
        >
          <Typography
            variant={VariantType.LINK}
            style={[
              styles.messageStyle(theme)[VariantType.LINK],
              run.isHit && styles.searchHighlight(theme, true),
            ]}
          >
            {run.text}
          </Typography>
        </Pressable>
      ))}
    </View>
  );
}

const ownStyles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  target: { minHeight: 44, maxWidth: '100%', justifyContent: 'center' },
});

/** The parts of an address run from left to right in every language. */
const inOrder: ViewStyle = { direction: 'ltr' };
