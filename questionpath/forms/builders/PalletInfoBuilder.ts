import type { AlphaNumericEntry } from '../../entries/AlphaNumericEntry';
import type { NumericEntry } from '../../entries/NumericEntry';
import type { ChoiceDetail } from '../../values/choiceDetails';
import { PalletInfo } from '../PalletInfo';
import type { PalletInfoForm } from '../PalletInfoForm';

/** Collects the fields of one type of pallet. */
export class PalletInfoBuilder {
  private descriptionField?: AlphaNumericEntry;
  private amountLoadedField?: NumericEntry;
  private amountUnloadedField?: NumericEntry;

  private constructor(
    private readonly parentForm: PalletInfoForm,
    private readonly option: ChoiceDetail,
  ) {}

  static palletInfo(parentForm: PalletInfoForm, option: ChoiceDetail): PalletInfoBuilder {
    return new PalletInfoBuilder(parentForm, option);
  }

  withDecriptionField(field: AlphaNumericEntry): this {
    this.descriptionField = field;
    return this;
  }

  withAmountLoadedField(field: NumericEntry): this {
    this.amountLoadedField = field;
    return this;
  }

  withAmountUnloadedField(field: NumericEntry): this {
    this.amountUnloadedField = field;
    return this;
  }

  build(): PalletInfo | undefined {
    const { parentForm, option, descriptionField, amountLoadedField, amountUnloadedField } = this;
    if (!amountLoadedField || !amountUnloadedField) return undefined;
    return new PalletInfo(parentForm, option, descriptionField, amountLoadedField, amountUnloadedField);
  }
}
