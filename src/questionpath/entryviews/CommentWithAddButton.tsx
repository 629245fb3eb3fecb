import { Button } from 'component-kit/basics/Button';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';
import type { CommentWithAddButtonProps } from '../workflowTypes';
import { AlphaNumericEntryView } from './AlphaNumericEntryView';

/** A comment on pages or pictures, and the button that adds one more. */
export function CommentWithAddButton({
  question,
  feedback,
  onChange,
  hideComment,
  placeHolder,
  addButton: { addButtonText, addButtonIcon, isIcomoon, addButtonPress },
}: CommentWithAddButtonProps) {
  return (
    <View style={styles.column}>
      <AlphaNumericEntryView
        question={question}
        feedback={feedback}
        onChange={onChange}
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
