/*
 * Gives tests short ways to make entries and run them through the form builder. Sub-paths go into
 * one shared array: opens stores the entries and returns a reference with their place, and build
 * serves the form builder's requests from that array by id. The factories for sessions and
 * signatures call opens themselves, so a nested page can be written as one expression.
 */
import { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import { Choice } from '../entries/Choice';
import { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { Entry } from '../entries/Entry';
import { NumericEntry } from '../entries/NumericEntry';
import type { ScanStateEntry } from '../entries/ScanStateEntry';
import { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { SignatureEntry } from '../entries/SignatureEntry';
import { InstructionType, type KeyboardType } from '../enumerations/instructionSetFormat';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import { ReportType, ReportTypeInstruction } from '../enumerations/ReportType';
import { QuestionPathFormBuilder } from '../forms/QuestionPathFormBuilder';
import type { QuestionPathForms } from '../forms/QuestionPathForms';
import { ChoiceDetail } from '../values/choiceDetails';
import { InstructionReference } from '../values/InstructionReference';
import { QuestionPathImpl } from '../values/QuestionPathImpl';

type SubPath = (Entry | undefined)[];

/**
 * Shared by all calls and never emptied, so a place that was given out stays valid.
 */
const subPaths: SubPath[] = [];
/** A reference to a sub-path of these entries. */
export function opens(...entries: SubPath): InstructionReference {
  // push returns the new length, so the first sub-path gets 1 - 1 = 0, the second 1.
  return new InstructionReference(InstructionType.LoadQuestionPath, subPaths.push(entries) - 1, 0);
}

/** The forms of a landing page with these entries. */
export const build = (
  entries: SubPath,
  type = QuestionPathType.PlyxLandingPage,
): Promise<QuestionPathForms> =>
  new QuestionPathFormBuilder({
    // An id that was never stored gives undefined.
    getQuestionPathAsync: async ({ id }) => subPaths[id],
  }).buildAsync(new QuestionPathImpl(5, type, entries));

/**
 * Puts a table contents entry before the given one and returns the first form, or undefined if
 * none was built. The cast is unchecked: the caller vouches for the form's type.
 */
export async function buildOne<Form>(entry: Entry): Promise<Form | undefined> {
  const { forms } = await build([new ShowTableContentsEntry(1), entry]);
  return forms[0] as Form | undefined;
}

/**
 * Without a keyboard, Object.assign still writes undefined to that field.
 */
export const text = (id: number, role = ReportTypeInstruction.Default, keyboard?: KeyboardType) =>
  Object.assign(new AlphaNumericEntry(id), { reportTypeInstruction: role, keyboard });
export const amount = (id: number, role: ReportTypeInstruction) =>
  Object.assign(new NumericEntry(id), { reportTypeInstruction: role });

export function withOptions<Kind extends Choice | ScanStateEntry>(
  entry: Kind,
  ...options: Partial<ChoiceDetail>[]
) {
  // The position becomes the index, so two options get 0 and 1. The given fields are laid over
  // each detail before the entry receives it.
  for (const [index, fields] of options.entries()) {
    entry.addChoiceDetail(Object.assign(new ChoiceDetail(entry, index, false), fields));
  }
  // The same entry, changed in place.
  return entry;
}
export const choice = (id: number, reportType: ReportType, ...options: Partial<ChoiceDetail>[]) =>
  withOptions(Object.assign(new Choice(id, false), { reportType }), ...options);
export const session = (id: number, reportType: ReportType, ...entries: SubPath) =>
  Object.assign(new DocumentSessionEntry(id), { reportType, instructionReference: opens(...entries) });
export const signature = (id: number, ...entries: SubPath) =>
  Object.assign(new SignatureEntry(id), { instructionReference: opens(...entries) });

/** What a signature asks for, in the order of its entries. */
export const signatureFields = (presence = ReportType.YesNoChoice) => [
  text(31),
  text(32),
  choice(33, presence),
  choice(34, ReportType.Opinion),
  session(35, ReportType.Unassigned),
  text(36),
];
