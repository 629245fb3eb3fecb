import { StyleSheet, type TextStyle, View } from 'react-native';
import { Typography } from '../basics/Typography';
import type { FileNameProps } from './FileNameProps';

const ending = 10;
/** Names up to this length fit everywhere. */
const alwaysFits = 16;

/** Browsers can only shorten a text at its end, so the end of a long name is a separate text. */
export function FileName({ children: name, variant, style, ...names }: FileNameProps) {
  if (name.length <= alwaysFits) {
    return (
      <Typography {...names} numberOfLines={1} variant={variant} style={style}>
        {name}
      </Typography>
    );
  }
  return (
    <View {...names} {...byItsLetters} style={styles.row}>
      <Typography numberOfLines={1} variant={variant} style={[style, styles.start]}>
        {name.slice(0, -ending)}
      </Typography>
      <Typography variant={variant} style={[style, styles.end]}>
        {name.slice(-ending)}
      </Typography>
    </View>
  );
}

/** The writing direction of the two halves is that of the name, and not that of the page. */
const byItsLetters = { dir: 'auto' };
const keepsBlanks = { whiteSpace: 'pre' } as TextStyle;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', minWidth: 0, flexShrink: 1 },
  start: { flexShrink: 1, ...keepsBlanks },
  end: { flexShrink: 0, marginStart: 0, ...keepsBlanks },
});
