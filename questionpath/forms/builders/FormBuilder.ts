import type { QuestionPathProvider } from '../../collaborators';
import { AlphaNumericEntry } from '../../entries/AlphaNumericEntry';
import type { Entry } from '../../entries/Entry';
import type { ReportTypeInstruction } from '../../enumerations/ReportType';
import type { InstructionReference } from '../../values/InstructionReference';

export abstract class FormBuilder {
  constructor(protected readonly questionPathProvider: QuestionPathProvider) {}

  /** A reference that leads nowhere gives an empty path. */
  protected async getSubPath(reference: InstructionReference | undefined): Promise<(Entry | undefined)[]> {
    if (!reference) return [];
    return (await this.questionPathProvider.getQuestionPathAsync(reference)) ?? [];
  }

  protected sortQuestionPath(entries: readonly (Entry | undefined)[]): Entry[] {
    return entries.filter((entry) => entry !== undefined).sort((one, other) => one.id - other.id);
  }
}

/** The text field of a sub-path that holds nothing else. */
export function getOnlyTextField(
  entries: readonly (Entry | undefined)[],
  role?: ReportTypeInstruction,
): AlphaNumericEntry | undefined {
  const [entry] = entries;
  if (entries.length !== 1 || !(entry instanceof AlphaNumericEntry)) return undefined;
  return role === undefined || entry.reportTypeInstruction === role ? entry : undefined;
}
