import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import { KeyboardType } from '../enumerations/instructionSetFormat';
import type { ChoiceDetail } from '../values/choiceDetails';
import type { Mask } from '../values/entryValues';
import type { QuestionPathForm } from './QuestionPathForm';

/** An option of a choice as a form shows it. */
export abstract class ChoiceDetailFormItem {
  constructor(public choiceDetail: ChoiceDetail) {}

  /** Unique within the instruction set. Answers name the option by its `index` instead. */
  get id(): number | undefined {
    return this.choiceDetail.id;
  }

  get index(): number {
    return this.choiceDetail.index;
  }

  get textId(): number | undefined {
    return this.choiceDetail.textId;
  }

  get showOnTrip(): boolean | undefined {
    return this.choiceDetail.showOnTrip;
  }

  get showOnPlace(): boolean | undefined {
    return this.choiceDetail.showOnPlace;
  }

  get showOnJob(): boolean | undefined {
    return this.choiceDetail.showOnJob;
  }

  get showOnProduct(): boolean | undefined {
    return this.choiceDetail.showOnProduct;
  }
}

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
    // In the stored instruction set, 0 stands for an entry that names no keyboard.
    return this.textField.keyboard || KeyboardType.AlphaNumeric;
  }

  get mask(): Mask | undefined {
    return this.textField.mask;
  }

  getGroupKey(): string {
    return `${this.parent.formId}_${this.index}`;
  }
}
