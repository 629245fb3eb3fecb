import type { QuestionPathImpl, QuestionPathProvider } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { QuestionPathForms } from './QuestionPathForms';

/** Makes the forms of a landing page. */
export class QuestionPathFormBuilder {
  constructor(readonly questionPathProvider: QuestionPathProvider) {}

  buildAsync(_questionPath: QuestionPathImpl | undefined): Promise<QuestionPathForms> {
    return notBuilt('buildAsync');
  }
}
