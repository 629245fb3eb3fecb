/*
 * Checks how the entries of a landing page become forms: which entries yield a form, in what
 * order, and which are passed over or make the whole build fail. Each test puts its own entries
 * together with the helpers, builds them, and then questions the forms by index, id, role and
 * planning level.
 */
import { describe, expect, it } from 'vitest';
import { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { Entry } from '../entries/Entry';
import { ScanStateEntry } from '../entries/ScanStateEntry';
import { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { InstructionType, KeyboardType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import { ReportType, ReportTypeInstruction } from '../enumerations/ReportType';
import {
  amount,
  build,
  buildOne,
  choice,
  opens,
  session,
  signature,
  signatureFields,
  text,
  withOptions,
} from '../testing/landingPageForTests';
import { InstructionReference } from '../values/InstructionReference';
import type { DocumentScanForm } from './DocumentScanForm';
import type { ExtraInfoForm } from './ExtraInfoForm';
import type { PalletInfoForm } from './PalletInfoForm';
import type { ProblemForm } from './ProblemForm';
import type { ProductScanForm } from './ProductScanForm';
import { ProductScanType } from './ProductScanForm';
import { FormFeatureType } from './QuestionPathForm';

const { Amount, ExtraInfoText, Loaded, Unloaded } = ReportTypeInstruction;
const { PlyxLandingPage, PlyxQuestionPath } = QuestionPathType;

describe('a landing page', () => {
  it('gives a form for each entry that stands for one, from the lowest entry up', async () => {
    const stc = new ShowTableContentsEntry(1);
    // The list is out of order, has a gap and ends with the STC, yet the forms are expected by
    // rising id. Choice 9 and text 10 stand for no form of their own, so ten entries give seven
    // forms.
    const entries = [
      signature(8, ...signatureFields().reverse()),
      new ScanStateEntry(7),
      session(6, ReportType.DocScanner, choice(21, ReportType.DocScanner), text(22)),
      undefined,
      session(5, ReportType.Unassigned, text(23)),
      choice(4, ReportType.Pallet),
      choice(3, ReportType.ExtraInfo),
      choice(2, ReportType.Anomaly),
      choice(9, ReportType.Opinion),
      text(10),
      stc,
    ];
    const page = await build(entries);
    expect(page.stc).toBe(stc);
    // Sessions 5 and 6 end up as different forms: the Unassigned one with only a text field is a
    // Picture, the DocScanner one with a choice of types is a DocumentScan.
    expect(page.forms.map(({ formId, formFeatureType, stc }) => [formId, formFeatureType, stc.id])).toEqual([
      [2, 'Problem', 1],
      [3, 'ExtraInfo', 1],
      [4, 'PalletInfo', 1],
      [5, 'Picture', 1],
      [6, 'DocumentScan', 1],
      [7, 'ProductsScan', 1],
      [8, 'Signature', 1],
    ]);
    // The fields were handed over in reverse, so their place in the list cannot be what identifies
    // them.
    expect(page.getForm(FormFeatureType.Signature)).toMatchObject({
      customerNameInputField: { id: 31 },
      customerEmailInputField: { id: 32 },
      customerPresentChoice: { id: 33 },
      opinionChoice: { id: 34 },
      signaturePictureField: { id: 35 },
      remarksInputField: { id: 36 },
    });
    // The STC is still last, so building has not reordered the caller's list.
    expect(entries.at(-1)).toBe(stc);
  });

  // In the last row the STC comes first in the list but has id 2, while the choice has id 1. The
  // start of the path is therefore decided by the lowest id, not by the place in the list.
  it.each([
    [PlyxQuestionPath, [new ShowTableContentsEntry(1)], 'should be of the type: PlyxLandingPage.'],
    [PlyxLandingPage, [], 'should always start with an STC.'],
    [
      PlyxLandingPage,
      [new ShowTableContentsEntry(2), choice(1, ReportType.Anomaly)],
      'should always start with an STC.',
    ],
  ])('of type %i with %j is refused', async (type, entries, reason) => {
    await expect(build(entries, type)).rejects.toThrow(`The forms question path ${reason}`);
  });

  // Each entry has a field too few or too many, or leads to none. It must be left out without
  // making the build fail. The reportType 6 is ReportType.DocScanner.
  it.each<[string, Entry]>([
    ['pictures with two text fields', session(2, ReportType.Unassigned, text(3), text(4))],
    ['documents without types', session(2, ReportType.DocScanner, text(3), text(4))],
    ['documents that lead nowhere', Object.assign(new DocumentSessionEntry(2), { reportType: 6 })],
    ['a signature with two opinions', signature(2, ...signatureFields(ReportType.Opinion))],
    ['a signature with five fields', signature(2, ...signatureFields().slice(1))],
    ['a signature with seven fields', signature(2, ...signatureFields(), text(37))],
  ])('has no form for %s', async (_, entry) => {
    expect(await buildOne(entry)).toBeUndefined();
  });
});

it('problems and extra information need one text field of their own kind', async () => {
  // An option's index is its place in this list. Only 0 and 5 open exactly one text field with the
  // role Amount. Option 1 has the role ExtraInfoText, 2 opens an amount field, 3 opens two text
  // fields, 4 refers to 999 and 6 refers to nothing.
  const options = [
    { id: 70, instructionReference: opens(text(11, Amount)), showOnPlace: true },
    { id: 0, instructionReference: opens(text(12, ExtraInfoText, KeyboardType.Numeric)), showOnPlace: true },
    { id: 1, instructionReference: opens(amount(13, Amount)) },
    { id: 2, instructionReference: opens(text(14, Amount), text(15, Amount)) },
    { id: 3, instructionReference: new InstructionReference(InstructionType.LoadQuestionPath, 999, 0) },
    { id: 0, instructionReference: opens(text(16, Amount, 0 as KeyboardType)), showOnJob: true },
    {},
  ];
  const problems = (await buildOne<ProblemForm>(choice(2, ReportType.Anomaly, ...options)))!;
  expect(problems.getProblems().map(({ index }) => index)).toEqual([0, 5]);
  // Options 1 and 5 both have id 0, but option 1 is not a problem, so the search ends at 5. It
  // also shows that 0 counts as a real id.
  expect(problems.getSingleItem(0)?.index).toBe(5);
  // 5 is an index here, and no option has it as its id.
  expect(problems.getSingleItem(5)).toBeUndefined();
  expect(problems.getProblem(5)?.getGroupKey()).toBe('2_5');
  // Text 16 was given keyboard 0, which must read as the alphanumeric one.
  expect(problems.getProblem(5)?.keyboardType).toBe(KeyboardType.AlphaNumeric);
  expect(problems.getPlanningLevelItems(PlanningLevelType.Job).map(({ index }) => index)).toEqual([5]);
  expect(problems.getPlanningLevelItems(PlanningLevelType.Undefined)).toEqual([]);

  const extraInfo = (await buildOne<ExtraInfoForm>(choice(2, ReportType.ExtraInfo, ...options)))!;
  // The same options give a different result for this form: only option 1 has the role
  // ExtraInfoText.
  expect(extraInfo.getExtraInfoItems().map(({ index, textField }) => [index, textField.id])).toEqual([
    [1, 12],
  ]);
  expect(extraInfo.getExtraInfo(1)?.keyboardType).toBe(KeyboardType.Numeric);
});

it('a pallet type needs a field for each amount', async () => {
  // Option 0 has no field for the unloaded amount and drops out. Option 1 lists its amounts in the
  // opposite order and has two text fields; option 2 has no text field at all, which is allowed.
  const form = (await buildOne<PalletInfoForm>(
    choice(
      2,
      ReportType.Pallet,
      { instructionReference: opens(amount(11, Loaded), text(12)) },
      { instructionReference: opens(text(13), amount(14, Unloaded), text(15), amount(16, Loaded)) },
      { instructionReference: opens(amount(17, Loaded), amount(18, Unloaded)), allowMultiple: true },
    ),
  ))!;
  const items = form.getPalletInfoItems().map((item) => ({
    index: item.index,
    fields: [item.descriptionField?.id, item.amountLoadedField.id, item.amountUnloadedField.id],
    isSpecial: item.isSpecialPalletType,
  }));
  // Of the texts 13 and 15 the later one becomes the description, and the amounts are matched by
  // role: 16 is loaded, 14 is unloaded.
  expect(items).toEqual([
    { index: 1, fields: [15, 16, 14], isSpecial: false },
    { index: 2, fields: [undefined, 17, 18], isSpecial: true },
  ]);
});

it('document types are found by their ids and levels', async () => {
  // The ids 1 and 0 run against the indexes 0 and 1, so mixing up the two would show.
  const types = choice(
    11,
    ReportType.DocScanner,
    { id: 1, showOnTrip: true },
    { id: 0, showOnProduct: true },
  );
  const form = (await buildOne<DocumentScanForm>(session(2, ReportType.DocScanner, text(12), types)))!;
  expect(form.getSingleItemDocumentTypeChoiceIndex(0)).toBe(1);
  expect(form.getSingleItemDocumentTypeChoiceIndex(2)).toBeUndefined();
  expect(form.getPlanningLevelDocTypeItems(PlanningLevelType.Product).map(({ index }) => index)).toEqual([1]);
});

it('a way to scan a product is known by its role', async () => {
  // After Default the roles run from high to low, so neither the index nor the order of the enum
  // gives the scan type away.
  const roles = [
    ReportTypeInstruction.Default,
    ReportTypeInstruction.ScanStateScannedNewRemoved,
    ReportTypeInstruction.ScanStatePlannedNoCheckOff,
    ReportTypeInstruction.ScanStatePlannedManualCheckOff,
    ReportTypeInstruction.ScanStateManualScannedNew,
    ReportTypeInstruction.ScanStateManualScannedPlanned,
    ReportTypeInstruction.ScanStateNew,
    ReportTypeInstruction.ScanStatePlanned,
  ];
  const options = roles.map((role) => ({
    reportTypeInstruction: role,
    instructionReference: opens(text(20 + role)),
  }));
  const form = (await buildOne<ProductScanForm>(withOptions(new ScanStateEntry(2), ...options)))!;
  const { Planned, New, PlannedManualScanned, NewManualScanned } = ProductScanType;
  const { PlannedManualCheckOff, PlannedNoCheckOff, ScannedNewRemoved } = ProductScanType;
  // The option with the role Default stays in the form, but without a scan type.
  expect(form.productScans.map((scan) => scan.getProductScanType())).toEqual([
    undefined,
    ScannedNewRemoved,
    PlannedNoCheckOff,
    PlannedManualCheckOff,
    NewManualScanned,
    PlannedManualScanned,
    New,
    Planned,
  ]);
  expect(form.getProductScan(Planned)?.index).toBe(7);
  // Without the guard in getProductScan this would return option 0, whose own type is undefined.
  expect(form.getProductScan(undefined)).toBeUndefined();
  expect(form.getProductScanType(1)).toBe(ScannedNewRemoved);
});
