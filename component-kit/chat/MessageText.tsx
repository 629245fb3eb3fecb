import { View } from 'react-native';
import { Typography } from '../basics/Typography';
import type { LinkKind, TextPiece } from '../links/findLinks';
import { useTheme } from '../themes/useTheme';
import { MessageLink } from './MessageLink';
import { VariantType } from './messageTypes';
import { searchRuns } from './searchRuns';

export interface MessageSearch {
  searchWord?: string;
  /** Whether the driver is looking at the search result in this message. */
  highlighted?: boolean;
  autoEscape?: boolean;
}

interface MessageTextProps extends MessageSearch {
  pieces: readonly TextPiece[];
  onLink: (target: string, kind: LinkKind) => void;
  onLongPress?: () => void;
}

/** The text of a message. Each link has its own line, so that it can be hit with gloves on. */
export function MessageText({ pieces, onLink, onLongPress, ...search }: MessageTextProps) {
  return (
    <View testID="textBubbleAutoLink">
      {(pieces.length > 1 ? trimmed(pieces) : pieces).map((piece, index) =>
        piece.kind ? (
          <MessageLink
            key={index}
            piece={piece}
            {...search}
            onPress={() => piece.kind && onLink(piece.target, piece.kind)}
            onLongPress={onLongPress}
          />
        ) : (
          <PlainText key={index} text={piece.text} {...search} />
        ),
      )}
    </View>
  );
}

/** The pieces without the blanks and line breaks next to the links. */
function trimmed(pieces: readonly TextPiece[]): TextPiece[] {
  return pieces.map((piece) => ({ ...piece, text: piece.text.trim() })).filter(({ text }) => text !== '');
}

function PlainText({ text, searchWord, highlighted, autoEscape }: MessageSearch & { text: string }) {
  const theme = useTheme();
  const styles = theme.TextBubbleV2;
  const textStyle = styles.messageStyle(theme)[VariantType.DEFAULT];
  if (!searchWord) {
    return (
      <Typography testID="textBubbleText" variant={VariantType.DEFAULT} style={textStyle}>
        {text}
      </Typography>
    );
  }
  return (
    <Typography testID="mapView">
      {searchRuns(text, searchWord, autoEscape).map((run, index) => (
        <Typography
          key={index}
          testID={`textBubbleText${run.text}`}
          style={[styles.messageColor(theme), run.isHit && styles.searchHighlight(theme, highlighted)]}
        >
          {run.text}
        </Typography>
      ))}
    </Typography>
  );
}
