import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAsset } from 'component-kit/lists/ListItemAsset';
import { ListItemChevron } from 'component-kit/lists/ListItemChevron';
import { ListItemContent } from 'component-kit/lists/ListItemContent';
import { useTheme } from 'component-kit/themes/useTheme';
import { type Entry, type QuestionPathFeedback, VisualizationType } from 'questionpath';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { BufferMaps } from '../overview/bufferTexts';
import { describeAnswer } from './describeAnswer';

interface OverviewRowProps {
  index: number;
  entry: Entry;
  /** Absent for the question that waits for its answer. */
  feedback?: QuestionPathFeedback;
  buffers: BufferMaps;
  isCurrent: boolean;
  isSelected: boolean;
  /** Marks a question that still has to be answered. */
  hasWarning: boolean;
  hasDivider: boolean;
  showsComment: boolean;
  onPress: (index: number) => void;
}

/** `memo`, because a path can have a hundred rows, of which few change at a time. */
export const OverviewRow = memo(function OverviewRow({
  index,
  entry,
  feedback,
  buffers,
  isCurrent,
  isSelected,
  hasWarning,
  hasDivider,
  showsComment,
  onPress,
}: OverviewRowProps) {
  const t = useTranslate();
  const { text } = useTheme().colors.palette;
  const { title, body, comment } = describeAnswer(t, entry, feedback, isCurrent, buffers);
  const { visualization } = entry as { visualization?: VisualizationType };
  const isShort =
    visualization === VisualizationType.Title || visualization === VisualizationType.TitleAndPopup;
  return (
    <ListItem
      testID={`overviewRow_${index}`}
      selected={isSelected}
      topDivider={hasDivider}
      onPress={() => onPress(index)}
    >
      <ListItemContent>
        <ListItemAsset
          icon={hasWarning && <WarningSign />}
          title={title}
          titleVariant="body1Bold"
          titleStyle={[{ color: text.secondary }, !body && (hasWarning ? styles.besideSign : styles.alone)]}
          subtitle={body.trimEnd() || undefined}
          subtitleVariant="body1Bold"
          subtitleStyle={{ color: text.primary }}
          subtitleNumberOfLines={isShort ? 2 : 0}
          info1={(showsComment && comment) || undefined}
          infoNumberOfLines={1}
        />
      </ListItemContent>
      <ListItemChevron />
    </ListItem>
  );
});

function WarningSign() {
  const { text, warning } = useTheme().colors.palette;
  return (
    <View testID="unansweredSign" style={[styles.sign, { backgroundColor: warning.main }]}>
      <Icon color={text.primary} fontSize={20}>
        warning
      </Icon>
    </View>
  );
}

const styles = StyleSheet.create({
  alone: { marginBottom: 0 },
  besideSign: { marginTop: 4, marginBottom: 0 },
  sign: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
});
