import type { Choice } from '../../entries/Choice';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { ReportTypeInstruction } from '../../enumerations/ReportType';
import { Problem, ProblemForm } from '../ProblemForm';
import { FormBuilder, getOnlyTextField } from './FormBuilder';

export class ProblemFormBuilder extends FormBuilder {
  async buildAsync(stc: ShowTableContentsEntry, problemChoice: Choice): Promise<ProblemForm> {
    const form = new ProblemForm(stc, problemChoice);
    for (const option of problemChoice.choiceDetails.values()) {
      const entries = await this.getSubPath(option.instructionReference);
      const textField = getOnlyTextField(entries, ReportTypeInstruction.Amount);
      if (textField) form.addProblem(new Problem(form, option, textField));
    }
    return form;
  }
}
