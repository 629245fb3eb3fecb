import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { NumericEntry } from '../entries/NumericEntry';
import type { ChoiceDetail } from '../values/choiceDetails';
import { ChoiceDetailFormItem } from './ChoiceDetailFormItem';
import type { PalletInfoForm } from './PalletInfoForm';

/** A type of pallet. */
export class PalletInfo extends ChoiceDetailFormItem {
  constructor(
    public parent: PalletInfoForm,
    choiceDetail: ChoiceDetail,
    public descriptionField: AlphaNumericEntry | undefined,
    public amountLoadedField: NumericEntry,
    public amountUnloadedField: NumericEntry,
  ) {
    super(choiceDetail);
  }

  /** Pallets of a special type are counted one by one, each with its own description; others by number. */
  get isSpecialPalletType(): boolean {
    return this.choiceDetail.allowMultiple ?? false;
  }
}
