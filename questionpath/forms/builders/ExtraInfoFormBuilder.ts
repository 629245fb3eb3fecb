import type { Choice } from '../../entries/Choice';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { ReportTypeInstruction } from '../../enumerations/ReportType';
import { ExtraInfo, ExtraInfoForm } from '../ExtraInfoForm';
import { FormBuilder, getOnlyTextField } from './FormBuilder';

export class ExtraInfoFormBuilder extends FormBuilder {
  async buildAsync(stc: ShowTableContentsEntry, extraInfoChoice: Choice): Promise<ExtraInfoForm> {
    const form = new ExtraInfoForm(stc, extraInfoChoice);
    for (const option of extraInfoChoice.choiceDetails.values()) {
      const entries = await this.getSubPath(option.instructionReference);
      const textField = getOnlyTextField(entries, ReportTypeInstruction.ExtraInfoText);
      if (textField) form.addExtraInfo(new ExtraInfo(form, option, textField));
    }
    return form;
  }
}
