/*
 * Checks how the feedback tracker writes, reports, reads back, restores and withdraws answers, and
 * which input it refuses. One set of forms is built for all tests and only read by them, while
 * each test gets a new tracker and an observer that stores notifications in `reported`. The
 * helpers make form data with a chosen time, so the timestamp in an expected line tells which
 * answer wrote it. Many expectations compare the short text lines made by `show` rather than whole
 * records.
 */
import { randomUUID } from 'node:crypto';
import { beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { ScanStateEntry } from '../entries/ScanStateEntry';
import { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import { ReportType, ReportTypeInstruction } from '../enumerations/ReportType';
import {
  amount,
  build,
  choice,
  opens,
  session,
  signature as signatureEntry,
  signatureFields,
  text,
  withOptions,
} from '../testing/landingPageForTests';
import { PlanningContextProxy } from '../values/PlanningContextProxy';
import { QuestionPathImpl } from '../values/QuestionPathImpl';
import type { DocumentScanForm } from './DocumentScanForm';
import type { ExtraInfoForm } from './ExtraInfoForm';
import { DocumentFormData } from './formdata/DocumentFormData';
import { ExtraInfoFormDataItem } from './formdata/ExtraInfoFormDataItem';
import { PictureFormData } from './formdata/PictureFormData';
import { ProblemFormDataItem } from './formdata/ProblemFormDataItem';
import { ProductScanData } from './formdata/ProductScanData';
import { NormalPalletFormDataItem, SpecialPalletFormDataItem } from './formdata/palletFormData';
import { SignatureFormData } from './formdata/SignatureFormData';
import type { PalletInfoForm } from './PalletInfoForm';
import type { PictureForm } from './PictureForm';
import type { ProblemForm } from './ProblemForm';
import { ProductScanForm, ProductScanType } from './ProductScanForm';
import { FieldType, FormFeatureType } from './QuestionPathForm';
import type { QuestionPathFormFeedback } from './QuestionPathFormFeedback';
import { QuestionPathFormFeedbackTracker } from './QuestionPathFormFeedbackTracker';
import type { SignatureForm } from './SignatureForm';
import { setUniqueIdSource } from './uniqueIds';

/**
 * The tracker keys answers by planning level and id, so the two places stay apart although their
 * level is the same. Product scans are accepted only for the product.
 */
const place = new PlanningContextProxy(40, PlanningLevelType.Place);
const otherPlace = new PlanningContextProxy(41, PlanningLevelType.Place);
const product = new PlanningContextProxy(60, PlanningLevelType.Product);
/**
 * Indexes of the two options of the pallet choice below. The second has a description field and
 * allows several answers; the tracker takes it as the special pallet.
 */
const [euroPallets, specialPallets] = [0, 1];
const { Amount, ExtraInfoText, Loaded, Unloaded } = ReportTypeInstruction;
const { ScanStatePlanned, ScanStateNew, ScanStateManualScannedPlanned } = ReportTypeInstruction;

/** A reference to one text field. */
const comment = (id: number, role?: ReportTypeInstruction) => ({
  instructionReference: opens(text(id, role)),
});
/**
 * Uses two consecutive ids: `amounts(16)` takes 16 and 17, which leaves 18 for the description of
 * the next option and 19 and 20 for its amounts.
 */
const amounts = (id: number) => [amount(id, Loaded), amount(id + 1, Unloaded)];

/**
 * It can do without entries, because the tracker only keeps the reference; the forms come from the
 * entries given to `build`.
 */
const landingPage = new QuestionPathImpl(5, QuestionPathType.PlyxLandingPage, []);
let problems: ProblemForm;
let extraInfo: ExtraInfoForm;
let pallets: PalletInfoForm;
let documents: DocumentScanForm;
let pictures: PictureForm;
let signature: SignatureForm;
let scans: ProductScanForm;
beforeAll(async () => {
  // Set before any record is created, as each new record asks `getUniqueId` for its id.
  setUniqueIdSource(randomUUID);
  // The order of the options fixes their indexes. The scan options planned, new and manually
  // scanned are 0, 1 and 2, and the expected root records contain these numbers.
  const forms = await build([
    new ShowTableContentsEntry(1),
    choice(2, ReportType.Anomaly, comment(11, Amount), comment(12, Amount), comment(13, Amount)),
    choice(3, ReportType.ExtraInfo, comment(14, ExtraInfoText), comment(15, ExtraInfoText)),
    choice(
      4,
      ReportType.Pallet,
      { instructionReference: opens(...amounts(16)) },
      { instructionReference: opens(text(18), ...amounts(19)), allowMultiple: true },
    ),
    session(5, ReportType.Unassigned, text(21)),
    session(6, ReportType.DocScanner, choice(22, ReportType.DocScanner, {}, {}), text(23)),
    withOptions(
      new ScanStateEntry(7),
      { ...comment(24), reportTypeInstruction: ScanStatePlanned },
      { ...comment(25), reportTypeInstruction: ScanStateNew },
      { ...comment(26), reportTypeInstruction: ScanStateManualScannedPlanned },
    ),
    signatureEntry(8, ...signatureFields()),
  ]);
  problems = forms.getForm(FormFeatureType.Problem) as ProblemForm;
  extraInfo = forms.getForm(FormFeatureType.ExtraInfo) as ExtraInfoForm;
  pallets = forms.getForm(FormFeatureType.PalletInfo) as PalletInfoForm;
  documents = forms.getForm(FormFeatureType.DocumentScan) as DocumentScanForm;
  pictures = forms.getForm(FormFeatureType.Picture) as PictureForm;
  signature = forms.getForm(FormFeatureType.Signature) as SignatureForm;
  scans = forms.getForm(FormFeatureType.ProductsScan) as ProductScanForm;
});

let tracker: QuestionPathFormFeedbackTracker;
/** One list for each notification. */
let reported: QuestionPathFormFeedback[][];
beforeEach(() => {
  // A new tracker has no records and counts feedback ids from 1 again, which the tests with fixed
  // ids rely on.
  tracker = new QuestionPathFormFeedbackTracker(landingPage);
  reported = [];
  tracker.registerObserver({
    async receiveNotificationAsync({ feedbackArray }) {
      // The array is kept as received, so earlier lists keep their values only because the tracker
      // hands over copies.
      reported.push(feedbackArray);
    },
  });
});

/**
 * Gives lines such as '2 Comment: wet' or '3 Comment deleted: '. The name comes from the reverse
 * mapping of the enum. A missing value leaves nothing after the colon, just like an empty one.
 */
const show = ({ fieldType, entryData, feedbackTimestamp, isDeleted }: QuestionPathFormFeedback) =>
  `${feedbackTimestamp} ${FieldType[fieldType]}${isDeleted ? ' deleted' : ''}: ${entryData ?? ''}`;
/**
 * `splice(0)` empties the list while reading it, so the next call gives only what was reported in
 * between.
 */
const takeReported = () => reported.splice(0).map((records) => records.map(show));

const problem = (time: number, index: number, comment?: string, at = place) =>
  new ProblemFormDataItem(problems.formId, at, time, index, comment);

/**
 * An amount left out is assigned as undefined, which the tracker treats as not given when it
 * updates a pallet; 0 is a real amount.
 */
function euros(time: number, amountLoaded?: number, amountUnloaded?: number): NormalPalletFormDataItem {
  const item = new NormalPalletFormDataItem(pallets.formId, place, time, euroPallets!);
  return Object.assign(item, { amountLoaded, amountUnloaded });
}

/**
 * Only the loaded amount is set, so the line for the unloaded amount is expected to be empty. The
 * pallets follow the order of the keys.
 */
function specials(time: number, amounts: Record<string, number>): SpecialPalletFormDataItem {
  const item = new SpecialPalletFormDataItem(pallets.formId, place, time, specialPallets!);
  for (const [description, amount] of Object.entries(amounts)) {
    item.addSpecialPallet(description).amountLoaded = amount;
  }
  return item;
}

/**
 * Takes the product by default, since the tracker refuses a scan for another planning level.
 */
const scan = (time: number, type: ProductScanType | undefined, reason?: string, at = product) =>
  Object.assign(new ProductScanData(scans.formId, at, time, type), { reason });

/**
 * Two signatures made here differ only in their time and in `customerPresent`.
 */
function signed(time: number, customerPresent: boolean): SignatureFormData {
  return Object.assign(new SignatureFormData(signature.formId, place, time), {
    customerName: 'Kim',
    customerEmailAddress: 'kim@example.org',
    customerPresent,
    remarks: 'all well',
    opinionIndex: 0,
    signaturePictureId: 'signature-1',
  });
}

/**
 * The id identifies the answer: the same id again is a change of that picture, not a second one.
 */
const picture = (time: number, id: string, comment: string) =>
  Object.assign(new PictureFormData(pictures.formId, place, time, id), { comment });

const documentOf = (time: number, id: string, type: number, comment: string) =>
  Object.assign(new DocumentFormData(documents.formId, place, time, id, type), { comment });

/** One answer of each kind. */
async function answerAll(): Promise<void> {
  // The times 1 to 8 follow the calls. Together they make 38 records, as the special pallets write
  // five for each of the two descriptions.
  await tracker.addOrUpdateProblemDataAsync(problems, problem(1, 2, 'late'));
  await tracker.addOrUpdateExtraInfoDataAsync(
    extraInfo,
    new ExtraInfoFormDataItem(extraInfo.formId, place, 2, 0, '4'),
  );
  await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(3, 0));
  await tracker.addOrUpdateSpecialPalletDataAsync(pallets, specials(4, { blue: 1, red: 2 }));
  await tracker.addOrUpdateProductScanData(scans, scan(5, ProductScanType.Planned, 'code'));
  await tracker.addOrUpdateSignatureData(signature, signed(6, true));
  await tracker.addOrUpdatePictureData(pictures, picture(7, 'picture-1', 'torn'));
  await tracker.addOrUpdateDocumentData(documents, documentOf(8, 'document-1', 1, 'signed'));
}

// Eight calls give nine notifications, because the blue and the red pallet are reported apart.
// Each notification begins with the table of contents record and the root record. A customer who
// is present is written as 0, the index of an option.
it('writes the records of each kind of answer in their order', async () => {
  await answerAll();
  expect(takeReported()).toEqual([
    ['1 Stc: ||~||', '1 RootEntry: 2', '1 Comment: late'],
    ['2 Stc: ||~||', '2 RootEntry: 0', '2 Comment: 4'],
    ['3 Stc: ||~||', '3 RootEntry: 0', '3 AmountLoaded: 0', '3 AmountUnloaded: '],
    ['4 Stc: ||~||', '4 RootEntry: 1', '4 Description: blue', '4 AmountLoaded: 1', '4 AmountUnloaded: '],
    ['4 Stc: ||~||', '4 RootEntry: 1', '4 Description: red', '4 AmountLoaded: 2', '4 AmountUnloaded: '],
    ['5 Stc: ||~||', '5 RootEntry: 0', '5 Comment: code'],
    [
      '6 Stc: ||~||',
      '6 RootEntry: Signature',
      '6 CustomerName: Kim',
      '6 CustomerEmail: kim@example.org',
      '6 Signature: signature-1',
      '6 CustomerPresent: 0',
      '6 Comment: all well',
      '6 Opinion: 0',
    ],
    ['7 Stc: ||~||', '7 RootEntry: picture-1', '7 Comment: torn'],
    ['8 Stc: ||~||', '8 RootEntry: document-1', '8 DocumentType: 1', '8 Comment: signed'],
  ]);
  const records = tracker.getFeedbackArray();
  // Every answer here opens a group behind the earlier ones, so the order of the list and the
  // order of counting agree. That ends once an answer joins a kind of form that was used before,
  // as the restart test shows.
  expect(records.map(({ feedbackId }) => feedbackId)).toEqual(records.map((_, index) => index + 1));
  expect(new Set(records.map(({ id }) => id)).size).toBe(records.length);
  // Index 2 is the comment of the problem. Its entry is the text field of the chosen option, while
  // the root record points to the choice.
  expect(records[2]).toMatchObject({
    formId: problems.formId,
    groupKey: `${problems.formId}_2`,
    featureType: FormFeatureType.Problem,
    entryId: problems.getProblem(2)!.textField.id,
    entryType: problems.getProblem(2)!.textField.instructionType,
    planningContext: place,
  });
});

it('reads answers back after a restart and goes on counting', async () => {
  await answerAll();
  // The JSON round trip drops the methods and the undefined values, such as the unloaded amount
  // that was never given.
  const saved = JSON.parse(JSON.stringify(tracker.getFeedbackArray())) as QuestionPathFormFeedback[];
  const count = saved.length;
  tracker = new QuestionPathFormFeedbackTracker(landingPage);
  tracker.restore(saved);

  // `toEqual` skips undefined properties, so an answer with a missing amount still equals the one
  // read back.
  expect(tracker.getProblemFormData(place)).toEqual([problem(1, 2, 'late')]);
  expect(tracker.getProblemFormData(otherPlace)).toEqual([]);
  expect(tracker.getExtraInfoFormData(place)).toMatchObject([{ selectedExtraInfoIndex: 0, comment: '4' }]);
  expect(tracker.getPalletInfoFormData(place)).toEqual([euros(3, 0), specials(4, { blue: 1, red: 2 })]);
  // The place is passed along with the product. It gives no scan, as only product contexts are
  // read, and must not leave an undefined item in the result.
  expect(tracker.getProductScanFormDataArray([place, product], scans)).toEqual([
    scan(5, ProductScanType.Planned, 'code'),
  ]);
  expect(tracker.getSignatureFormData(place)).toEqual(signed(6, true));
  expect(tracker.getSignatureFormData(otherPlace)).toBeUndefined();
  expect(tracker.getPictureFormData(place)).toEqual([picture(7, 'picture-1', 'torn')]);
  expect(tracker.getDocumentFormData(place)).toEqual([documentOf(8, 'document-1', 1, 'signed')]);

  // Changes the three restored records of problem 2 in place. This needs the methods that
  // `restore` gives back, and it uses no new ids.
  await tracker.addOrUpdateProblemDataAsync(problems, problem(9, 2, 'later'));
  // Opens a new group for problem 0, which takes the ids 39 to 41 after the 38 saved ones.
  await tracker.addOrUpdateProblemDataAsync(problems, problem(9, 0));
  // The new answer is listed with the other problems, before the answers of all other kinds.
  const ids = tracker.getFeedbackArray().map(({ feedbackId }) => feedbackId);
  // In numbers: 1, 2, 3, 39, 40, 41, 4. The groups of one kind of form stay together, whenever
  // they were added.
  expect(ids.slice(0, 7)).toEqual([1, 2, 3, count + 1, count + 2, count + 3, 4]);
});

it('a damaged record does not take the others with it', async () => {
  await answerAll();
  const records = tracker.getFeedbackArray();
  // Damages the table of contents record of the first answer. Its two other records are still
  // restored, so a group can exist without that record.
  const damaged = { ...records[0]!, planningContext: undefined } as never;
  // The null entry has to be skipped as well. The tracker still holds the old records at this
  // point, so the result also shows that `restore` replaces them instead of adding to them.
  tracker.restore([damaged, null as never, ...records.slice(1)]);
  expect(tracker.getFeedbackArray()).toEqual(records.slice(1));
});

describe('answered again', () => {
  it('a problem takes the new comment, and what was reported before stays as it was', async () => {
    await tracker.addOrUpdateProblemDataAsync(problems, problem(1, 0, 'torn'));
    // Holds on to the first notification. Its lines are made only after the second answer, which
    // changes the tracker's own records.
    const [first] = reported;
    await tracker.addOrUpdateProblemDataAsync(problems, problem(2, 0, 'wet'));
    expect(first?.map(show)).toEqual(['1 Stc: ||~||', '1 RootEntry: 0', '1 Comment: torn']);
    expect(reported[1]?.map(show)).toEqual(['2 Stc: ||~||', '2 RootEntry: 0', '2 Comment: wet']);
    // Still three, since the second comment went into the known records. The same problem at
    // another place has another key and adds three more.
    expect(tracker.getFeedbackArray()).toHaveLength(3);
    await tracker.addOrUpdateProblemDataAsync(problems, problem(3, 0, 'wet', otherPlace));
    expect(tracker.getFeedbackArray()).toHaveLength(6);
  });

  it('pallets are reported only when an amount has changed', async () => {
    await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(1, 4, 0));
    takeReported();
    // Loaded is 4 as before and unloaded is not given, so nothing counts as a change and even the
    // timestamp stays at 1.
    await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(2, 4));
    expect(takeReported()).toEqual([]);
    expect(tracker.getFeedbackArray()[0]?.feedbackTimestamp).toBe(1);
    // Now 4 becomes 0, while the unloaded 0 is kept. All four records are reported with time 3,
    // also those with the same data.
    await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(3, 0));
    expect(takeReported()).toEqual([
      ['3 Stc: ||~||', '3 RootEntry: 0', '3 AmountLoaded: 0', '3 AmountUnloaded: 0'],
    ]);
    await tracker.addOrUpdateSpecialPalletDataAsync(pallets, specials(4, { blue: 1, red: 1 }));
    takeReported();
    // Each description is compared on its own: blue stays at 1 and is silent, red goes from 1 to 2
    // and is reported.
    await tracker.addOrUpdateSpecialPalletDataAsync(pallets, specials(5, { blue: 1, red: 2 }));
    expect(takeReported()).toEqual([
      ['5 Stc: ||~||', '5 RootEntry: 1', '5 Description: red', '5 AmountLoaded: 2', '5 AmountUnloaded: '],
    ]);
  });

  it('the state gets a new amount of pallets after its report, so that a killed app has told all it knows', async () => {
    await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(1, 4, 0));
    // The array is new, but it contains the tracker's own record objects and therefore shows each
    // later change of the state.
    const kept = tracker.getFeedbackArray();
    const keptAtReport: string[][] = [];
    tracker.registerObserver({
      // Turns the records into text at once, since they change soon after the report.
      receiveNotificationAsync: async () => void keptAtReport.push(kept.map(show)),
    });
    await tracker.addOrUpdateNormalPalletDataAsync(pallets, euros(2, 7));
    expect(keptAtReport).toEqual([
      ['1 Stc: ||~||', '1 RootEntry: 0', '1 AmountLoaded: 4', '1 AmountUnloaded: 0'],
    ]);
    // The same objects now hold 7, so the new amount was copied into them and they were not
    // replaced.
    expect(kept.map(show)).toEqual([
      '2 Stc: ||~||',
      '2 RootEntry: 0',
      '2 AmountLoaded: 7',
      '2 AmountUnloaded: 0',
    ]);
  });

  it('a product scan keeps its reason until there is a new one', async () => {
    // Without a reason only two records are made. The second scan adds the comment as the third
    // record, and the empty reason of the third scan leaves that record alone instead of clearing
    // it.
    await tracker.addOrUpdateProductScanData(scans, scan(1, ProductScanType.Planned));
    await tracker.addOrUpdateProductScanData(scans, scan(2, ProductScanType.New, 'typed'));
    await tracker.addOrUpdateProductScanData(scans, scan(3, ProductScanType.Planned, ''));
    await tracker.addOrUpdateProductScanData(scans, scan(4, ProductScanType.PlannedManualScanned, 'lost'));
    expect(takeReported()).toEqual([
      ['1 Stc: ||~||', '1 RootEntry: 0'],
      ['2 Stc: ||~||', '2 RootEntry: 1', '2 Comment: typed'],
      ['3 Stc: ||~||', '3 RootEntry: 0'],
      ['4 Stc: ||~||', '4 RootEntry: 2', '4 Comment: lost'],
    ]);
    // The fourth scan reuses the comment made by the second: it keeps feedback id 3 but now points
    // to the reason field of the option with index 2.
    const [, , reason] = tracker.getFeedbackArray();
    expect(reason).toMatchObject({ feedbackId: 3, entryId: scans.productScans[2]!.reasonField.id });
  });

  it('signatures, pictures and documents take all that is new', async () => {
    await answerAll();
    takeReported();
    // The presence goes from 0 to 1. The picture and the document keep their ids, which makes the
    // next two answers updates as well.
    await tracker.addOrUpdateSignatureData(signature, signed(11, false));
    await tracker.addOrUpdatePictureData(pictures, picture(12, 'picture-1', 'dry'));
    await tracker.addOrUpdateDocumentData(documents, documentOf(13, 'document-1', 0, 'copy'));
    const [signatureRecords, ...others] = takeReported();
    expect(signatureRecords).toContain('11 CustomerPresent: 1');
    expect(others).toEqual([
      ['12 Stc: ||~||', '12 RootEntry: picture-1', '12 Comment: dry'],
      ['13 Stc: ||~||', '13 RootEntry: document-1', '13 DocumentType: 0', '13 Comment: copy'],
    ]);
  });

  it('a withdrawn problem comes back whole', async () => {
    const source = problems.getProblem(0)!;
    // Nothing has been recorded yet, so this must give no report. The `slice(1)` further down
    // counts on that: it drops just the report of the answer at time 2.
    await tracker.removeProblemDataAsync(source, place, 1);
    expect(tracker.getFeedbackArray()).toEqual([]);
    await tracker.addOrUpdateProblemDataAsync(problems, problem(2, 0, 'torn'));
    await tracker.removeProblemDataAsync(source, place, 3);
    // The records still exist, marked as deleted; the reader leaves such an answer out.
    expect(tracker.getProblemFormData(place)).toEqual([]);
    // Takes up the same three records again and clears the mark on each, the root included.
    await tracker.addOrUpdateProblemDataAsync(problems, problem(4, 0, 'torn'));
    expect(takeReported().slice(1)).toEqual([
      ['3 Stc deleted: ', '3 RootEntry deleted: ', '3 Comment deleted: '],
      ['4 Stc: ||~||', '4 RootEntry: 0', '4 Comment: torn'],
    ]);
    expect(tracker.getProblemFormData(place)).toEqual([problem(4, 0, 'torn')]);
  });
});

it('two answers at the same time share their records', async () => {
  // Each call runs up to its first await before the other starts. By then the first has put its
  // three records in the group, so the second finds and updates them; an await before that point
  // could give six.
  await Promise.all([
    tracker.addOrUpdatePictureData(pictures, picture(1, 'picture-1', 'torn')),
    tracker.addOrUpdatePictureData(pictures, picture(2, 'picture-1', 'wet')),
  ]);
  expect(tracker.getFeedbackArray().map(show)).toEqual([
    '2 Stc: ||~||',
    '2 RootEntry: picture-1',
    '2 Comment: wet',
  ]);
});

describe('refuses', () => {
  // The data of each case passes the checks that come before the one it is meant for. The form of
  // the last case has the same form id as `scans`, or the call would already end at the id check;
  // it lacks only the scan type.
  it.each<[string, () => Promise<void>]>([
    ['Invalid form.', () => tracker.addOrUpdateProblemDataAsync(undefined as never, problem(1, 0))],
    ['Invalid data.', () => tracker.addOrUpdateProblemDataAsync(problems, undefined as never)],
    [
      'Invalid planning context.',
      () =>
        tracker.addOrUpdateSignatureData(signature, new SignatureFormData(signature.formId, undefined, 1)),
    ],
    [
      `The form id of the data (7) doesn't match the specified form (`,
      () => tracker.addOrUpdateSignatureData(signature, new SignatureFormData(7, place, 1)),
    ],
    [
      'The selected problem index is not part of the provided form: 3.',
      () => tracker.addOrUpdateProblemDataAsync(problems, problem(1, 3)),
    ],
    [
      'The selected extra info index is not part of the provided form: 2.',
      () =>
        tracker.addOrUpdateExtraInfoDataAsync(
          extraInfo,
          new ExtraInfoFormDataItem(extraInfo.formId, place, 1, 2, ''),
        ),
    ],
    [
      'The selected pallet info index is not part of the provided form: 2.',
      () =>
        tracker.addOrUpdateNormalPalletDataAsync(
          pallets,
          new NormalPalletFormDataItem(pallets.formId, place, 1, 2),
        ),
    ],
    [
      'The selected pallet info index is not a normal pallet.',
      () =>
        tracker.addOrUpdateNormalPalletDataAsync(
          pallets,
          new NormalPalletFormDataItem(pallets.formId, place, 1, specialPallets!),
        ),
    ],
    [
      'The selected pallet info index is not a special pallet.',
      () =>
        tracker.addOrUpdateSpecialPalletDataAsync(
          pallets,
          new SpecialPalletFormDataItem(pallets.formId, place, 1, euroPallets!),
        ),
    ],
    [
      'The planning type of the planning context for product scan data should be a product.',
      () => tracker.addOrUpdateProductScanData(scans, scan(1, ProductScanType.Planned, '', place)),
    ],
    [
      'The selected product scan type is not part of the provided form: 6.',
      () =>
        tracker.addOrUpdateProductScanData(
          new ProductScanForm(scans.stc, scans.scanStateEntry),
          scan(1, ProductScanType.ScannedNewRemoved),
        ),
    ],
  ])('%s', async (reason, answer) => {
    // With a string, `toThrow` looks for a part of the message, so the case with form id 7 can
    // stop before the id of the form.
    await expect(answer()).rejects.toThrow(reason);
    expect(tracker.getFeedbackArray()).toEqual([]);
  });

  it('a special pallet without description, but keeps those before it', async () => {
    await expect(
      tracker.addOrUpdateSpecialPalletDataAsync(pallets, specials(1, { blue: 1, '': 1, red: 1 })),
    ).rejects.toThrow('The description for a special pallet item is mandatory.');
    // Blue is recorded with five records and one report, the empty description throws, and red is
    // never reached.
    expect(takeReported()).toHaveLength(1);
    expect(tracker.getFeedbackArray()).toHaveLength(5);
  });
});

it('an observer that fails ends the report, not the record', async () => {
  const heard: string[] = [];
  const listen = (name: string, error?: Error) => ({
    async receiveNotificationAsync() {
      heard.push(name);
      if (error) throw error;
    },
  });
  // Kept in a variable, since `removeObserver` finds an observer by reference.
  const failing = listen('second', new Error('no vehicle'));
  tracker.registerObserver(listen('first'));
  tracker.registerObserver(failing);
  tracker.registerObserver(listen('third'));
  await expect(tracker.addOrUpdateProblemDataAsync(problems, problem(1, 0))).rejects.toThrow('no vehicle');
  // Observers are called one after another, so the failure of the second keeps the third from
  // being called. The records were written before the report and stay.
  expect(heard).toEqual(['first', 'second']);
  expect(tracker.getFeedbackArray()).toHaveLength(3);
  tracker.removeObserver(failing);
  await tracker.addOrUpdateProblemDataAsync(problems, problem(2, 0));
  // The second answer adds two names: with the failing observer gone, the call gets through to the
  // third.
  expect(heard).toEqual(['first', 'second', 'first', 'third']);
});
