import { AlphaNumericEntry } from '../../entries/AlphaNumericEntry';
import type { Choice } from '../../entries/Choice';
import { NumericEntry } from '../../entries/NumericEntry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { ReportTypeInstruction } from '../../enumerations/ReportType';
import { PalletInfoForm } from '../PalletInfoForm';
import { FormBuilder } from './FormBuilder';
import { PalletInfoBuilder } from './PalletInfoBuilder';

const { Loaded, Unloaded } = ReportTypeInstruction;

export class PalletInfoFormBuilder extends FormBuilder {
  async buildAsync(stc: ShowTableContentsEntry, palletChoice: Choice): Promise<PalletInfoForm> {
    const form = new PalletInfoForm(stc, palletChoice);
    for (const option of palletChoice.choiceDetails.values()) {
      const builder = PalletInfoBuilder.palletInfo(form, option);
      for (const entry of await this.getSubPath(option.instructionReference)) {
        if (entry instanceof AlphaNumericEntry) builder.withDecriptionField(entry);
        if (!(entry instanceof NumericEntry)) continue;
        if (entry.reportTypeInstruction === Loaded) builder.withAmountLoadedField(entry);
        if (entry.reportTypeInstruction === Unloaded) builder.withAmountUnloadedField(entry);
      }
      const palletInfo = builder.build();
      if (palletInfo) form.addPalletInfo(palletInfo);
    }
    return form;
  }
}
