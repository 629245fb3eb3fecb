import { Typography } from 'component-kit/basics/Typography';
import { Radio } from 'component-kit/inputs/Radio';
import { ListItem } from 'component-kit/lists/ListItem';
import { useTheme } from 'component-kit/themes/useTheme';
import { chosenButton } from 'component-kit/touch/chosenButton';
import { StyleSheet, View } from 'react-native';

interface PickableRowProps {
  text: string;
  /** Shown below `text`, which is then drawn bolder. */
  comment?: string;
  commentLines?: number;
  isMarked: boolean;
  disabled?: boolean;
  onPress: () => void;
  testID?: string;
}

/** One of several answers, with its mark. The whole row is a button, since a tap may lead on at once. */
export function PickableRow({
  text,
  comment,
  commentLines = 0,
  isMarked,
  disabled,
  onPress,
  testID,
}: PickableRowProps) {
  const { tokens } = useTheme().colors;
  const color = disabled ? { color: tokens.text.disabled } : undefined;
  return (
    <ListItem
      testID={testID}
      {...chosenButton(isMarked)}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      <Radio checked={isMarked} disabled={disabled} />
      <View style={styles.texts}>
        <Typography variant={commentLines > 0 ? 'body1Semibold' : 'body1'} style={color}>
          {text}
        </Typography>
        {commentLines > 0 && comment ? (
          <Typography variant="body2" numberOfLines={commentLines} style={color}>
            {comment}
          </Typography>
        ) : null}
      </View>
    </ListItem>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, gap: 16 },
  // The text stands beside the mark in right-to-left languages too.
  texts: { flex: 1, alignItems: 'flex-start', gap: 4, paddingVertical: 12 },
});
