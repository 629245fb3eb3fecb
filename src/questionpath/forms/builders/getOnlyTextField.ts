import { AlphaNumericEntry, type Entry, type ReportTypeInstruction } from 'questionpath';

/** The text field of a sub-path that holds nothing else. */
export function getOnlyTextField(
  entries: readonly (Entry | undefined)[],
  role?: ReportTypeInstruction,
): AlphaNumericEntry | undefined {
  const [entry] = entries;
  if (entries.length !== 1 || !(entry instanceof AlphaNumericEntry)) return undefined;
  return role === undefined || entry.reportTypeInstruction === role ? entry : undefined;
}
