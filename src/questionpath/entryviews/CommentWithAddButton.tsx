import { Button } from 'component-kit/basics/Button';
import { Icon } from 'component-kit/icons/Icon';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CommentWithAddButtonProps } from '../workflowTypes';
import { AlphaNumericEntryView } from './AlphaNumericEntryView';
import { getTypedText } from './capture/getTypedText';

/** A comment on pages or pictures, and the button that adds one more. */
export function CommentWithAddButton({
  question,
  feedback,
  onChange,
  hideComment,
  placeHolder,
  addButton: { addButtonText, addButtonIcon, isIcomoon, addButtonPress },
}: CommentWithAddButtonProps) {
  const typed = useRef('');
  const [timesKept, setTimesKept] = useState(0);
  return (
    <View style={styles.column}>
      <AlphaNumericEntryView
        key={timesKept}
        question={question}
        feedback={feedback}
        onChange={(answer, isConfirmed) => {
          typed.current = getTypedText(answer);
          onChange(answer, isConfirmed);
        }}
        // An emptied field keeps its comment, so the driver has to see it again.
        onBlur={() => {
          if (typed.current === '' && feedback?.entryData) setTimesKept(timesKept + 1);
        }}
        hideComment={hideComment}
        placeholder={placeHolder}
      />
      <View style={styles.button}>
        <Button
          variant="outlined"
          size="large"
          testID="addButton"
          startIcon={addButtonIcon && <Icon type={isIcomoon ? 'icomoon' : undefined}>{addButtonIcon}</Icon>}
          onPress={addButtonPress}
        >
          {addButtonText}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: 16 }, button: { alignSelf: 'flex-start' } });
