import { type Choice, ReportTypeInstruction, type ShowTableContentsEntry } from 'questionpath';
import { ExtraInfo } from '../ExtraInfo';
import { ExtraInfoForm } from '../ExtraInfoForm';
import { FormBuilder } from './FormBuilder';
import { getOnlyTextField } from './getOnlyTextField';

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
