import { type AlphaNumericEntry, type ChoiceDetail, KeyboardType, type Mask } from 'questionpath';
import { ChoiceDetailFormItem } from './ChoiceDetailFormItem';
import type { QuestionPathForm } from './QuestionPathForm';

/** An option that the driver ticks and comments on. */
export abstract class CommentedFormItem<Form extends QuestionPathForm> extends ChoiceDetailFormItem {
  constructor(
    public parent: Form,
    choiceDetail: ChoiceDetail,
    public textField: AlphaNumericEntry,
  ) {
    super(choiceDetail);
  }

  get keyboardType(): KeyboardType {
    // The stored instruction set gives 0 for an entry that names no keyboard.
    return this.textField.keyboard || KeyboardType.AlphaNumeric;
  }

  get mask(): Mask | undefined {
    return this.textField.mask;
  }

  getGroupKey(): string {
    return `${this.parent.formId}_${this.index}`;
  }
}
