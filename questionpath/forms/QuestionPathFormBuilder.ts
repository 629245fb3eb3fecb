/*
 * Turns the entries of a question path into forms. The path must be a landing page, and the entry
 * with the lowest id must be the table of contents; that entry goes to the visitor together with
 * each entry in turn. Entries for which the visitor returns nothing add no form.
 */
import type { QuestionPathProvider } from '../collaborators';
import { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import type { QuestionPathImpl } from '../values/QuestionPathImpl';
import { FormBuilderEntryVisitor } from './builders/FormBuilderEntryVisitor';
import type { QuestionPathForm } from './QuestionPathForm';
import { QuestionPathForms } from './QuestionPathForms';

/** Makes the forms of a landing page. */
export class QuestionPathFormBuilder {
  private readonly visitor: FormBuilderEntryVisitor;

  constructor(questionPathProvider: QuestionPathProvider) {
    this.visitor = new FormBuilderEntryVisitor(questionPathProvider);
  }

  async buildAsync(questionPath: QuestionPathImpl | undefined): Promise<QuestionPathForms> {
    if (!questionPath) throw new Error('Invalid question path.');
    if (questionPath.type !== QuestionPathType.PlyxLandingPage) {
      throw new Error('The forms question path should be of the type: PlyxLandingPage.');
    }
    // The filter makes a new array, so sorting leaves the entries of the question path in their
    // own order.
    const entries = questionPath.entries
      .filter((entry) => entry !== undefined)
      .sort((one, other) => one.id - other.id);
    // Without entries `stc` is undefined, and the check below throws for that case too.
    const [stc] = entries;
    if (!(stc instanceof ShowTableContentsEntry)) {
      throw new Error('The forms question path should always start with an STC.');
    }
    const forms: QuestionPathForm[] = [];
    for (const entry of entries) {
      const form = await this.visitor.buildFormAsync(stc, entry);
      if (form) forms.push(form);
    }
    return new QuestionPathForms(stc, forms);
  }
}
