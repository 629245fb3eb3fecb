import {
  AlphaNumericEntry,
  BufferReference,
  BufferType,
  Choice,
  ChoiceDetail,
  DateTimeEntry,
  DocumentEntry,
  EmptyData,
  type Entry,
  ExtraInfo,
  ExtraInfoForm,
  HiddenStringData,
  InstructionReference,
  InstructionType,
  LandingPageLinkType,
  Mask,
  NumericEntry,
  PalletInfo,
  PalletInfoForm,
  PlanningLevelType,
  Problem,
  ProblemForm,
  QuestionPathForms,
  ScanNfcEntry,
  SetDocumentEntry,
  SetExtraInfoEntry,
  SetHyperlinkEntry,
  SetJobEntry,
  SetPalletEntry,
  SetPictureEditEntry,
  SetPictureEntry,
  SetProblemEntry,
  SetProductEntry,
  SetScanEntry,
  SetShareEntry,
  SetSignatureEntry,
  ShowTableContentsEntry,
  StringData,
  TrailerSelectEntry,
  TrailerSelection,
} from 'questionpath';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Activity } from '@/core/activity/Activity';
import { store } from '@/core/store/store';
import { __setDbHelper } from '@/instructionset/store/getDbHelper';
import type { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { nfcHardware } from '@/platform/nfc/nfc.node';
import { setRunningForms } from '../module/runningForms';
import { questionPathAction } from '../state/questionPathAction';
import { configuration, startAnswering } from './testing/startAnswering';

const { Trip, Place, Job, Product } = PlanningLevelType;
const { LandingPagePlace, LandingPageJob, LandingPageProduct, SingleItemJob } = LandingPageLinkType;
const links = configuration({
  202: ['Map;https://map.example', 'Gate code;+31 6 1234;2'],
  thirdParty: [{ name: 'Weigh bridge', package: 'example.weigh' }],
});
const planning = {
  Trip: [{ TripId: 1 }],
  Place: [
    { PlaceId: 11, ParentID: 1, PlanningConfig: links },
    { PlaceId: 12, PlanningConfig: configuration({ 202: [], thirdParty: [] }) },
    { PlaceId: 13, PlanningConfig: configuration({ 202: 'Map' }) },
  ],
  Job: [
    { JobId: 21, ParentID: 11, ExternalStatus: PlanningStatus.Finished },
    { JobId: 22, ParentID: 11, ExternalStatus: PlanningStatus.Finished_Provisional },
  ],
  Product: [{ ProductId: 31, ParentID: 21, ExternalStatus: PlanningStatus.Started }],
};
const texts = { 5: 'Gate code', 6: 'gate code', 7: 'Weigh bridge' };

const ask = undefined;
const skip = new HiddenStringData('', true);
const outcomes = {
  asked: ask,
  skipped: skip,
  'answered with nothing': new EmptyData(true),
  'sent on to another trailer': new TrailerSelection('', true, true),
};
type Outcome = keyof typeof outcomes;

type LinkEntry = SetPictureEntry | SetPalletEntry | SetScanEntry;
const linked = <E extends LinkEntry>(entry: E, landingPageLinkType: LandingPageLinkType, singleItemId = -1) =>
  Object.assign(entry, { landingPageLinkType, singleItemId });

describe('AutomaticAnswerProviderExtended', () => {
  let app: Awaited<ReturnType<typeof startAnswering>>;

  beforeEach(async () => {
    app = await startAnswering(planning, texts);
  });
  afterEach(() => {
    vi.useRealTimers();
    setRunningForms(undefined);
    __setDbHelper();
  });

  async function answersOf(entries: Entry[]) {
    const answers = [];
    for (const entry of entries) answers.push(await app.answerOf(entry));
    return answers;
  }

  it.each([
    SetDocumentEntry,
    SetExtraInfoEntry,
    SetHyperlinkEntry,
    SetJobEntry,
    SetPalletEntry,
    SetPictureEntry,
    SetProblemEntry,
    SetProductEntry,
    SetScanEntry,
    SetShareEntry,
    SetSignatureEntry,
    ShowTableContentsEntry,
  ])('passes over a %o without planned work', async (EntryClass) => {
    expect(await app.answerOf(new EntryClass(1))).toStrictEqual(skip);
  });

  it.each([
    { entry: linked(new SetDocumentEntry(1), LandingPageJob), level: Product, id: 31, outcome: 'asked' },
    { entry: linked(new SetDocumentEntry(1), LandingPageJob), level: Place, id: 11, outcome: 'skipped' },
    {
      entry: linked(new SetDocumentEntry(1), LandingPageLinkType.None),
      level: Place,
      id: 11,
      outcome: 'skipped',
    },
    { entry: new SetJobEntry(1), level: Place, id: 11, outcome: 'asked' },
    { entry: new SetJobEntry(1), level: Place, id: 12, outcome: 'skipped' },
    { entry: new SetJobEntry(1), level: Job, id: 21, outcome: 'skipped' },
    { entry: new SetProductEntry(1), level: Place, id: 11, outcome: 'asked' },
    { entry: new SetProductEntry(1), level: Job, id: 21, outcome: 'asked' },
    { entry: new SetProductEntry(1), level: Job, id: 22, outcome: 'skipped' },
    { entry: new SetProductEntry(1), level: Trip, id: 1, outcome: 'skipped' },
    { entry: linked(new SetScanEntry(1), LandingPagePlace), level: Place, id: 11, outcome: 'asked' },
    { entry: linked(new SetScanEntry(1), LandingPagePlace), level: Place, id: 12, outcome: 'skipped' },
    { entry: linked(new SetScanEntry(1), LandingPageProduct), level: Product, id: 31, outcome: 'skipped' },
    { entry: linked(new SetHyperlinkEntry(1), LandingPagePlace), level: Job, id: 21, outcome: 'asked' },
    { entry: linked(new SetHyperlinkEntry(1), LandingPagePlace, 5), level: Place, id: 11, outcome: 'asked' },
    {
      entry: linked(new SetHyperlinkEntry(1), LandingPagePlace, 6),
      level: Place,
      id: 11,
      outcome: 'skipped',
    },
    { entry: linked(new SetHyperlinkEntry(1), LandingPagePlace), level: Place, id: 12, outcome: 'skipped' },
    { entry: linked(new SetHyperlinkEntry(1), LandingPageJob), level: Job, id: 21, outcome: 'skipped' },
    { entry: linked(new SetShareEntry(1), LandingPagePlace), level: Place, id: 11, outcome: 'asked' },
    { entry: linked(new SetShareEntry(1), LandingPagePlace, 7), level: Place, id: 11, outcome: 'asked' },
    { entry: linked(new SetShareEntry(1), LandingPagePlace, 5), level: Place, id: 11, outcome: 'skipped' },
    { entry: linked(new SetShareEntry(1), LandingPagePlace, 0), level: Place, id: 11, outcome: 'skipped' },
    { entry: linked(new SetShareEntry(1), LandingPagePlace), level: Place, id: 12, outcome: 'skipped' },
    { entry: new SetPictureEditEntry(1), level: Place, id: 11, outcome: 'answered with nothing' },
    { entry: new TrailerSelectEntry(1), level: Place, id: 11, outcome: 'skipped' },
    {
      entry: Object.assign(new TrailerSelectEntry(1), {
        onOther: new InstructionReference(InstructionType.LoadQuestionPath, 9, 0),
      }),
      level: Place,
      id: 11,
      outcome: 'sent on to another trailer',
    },
  ])('$entry.constructor.name of item $id is $outcome', async ({ entry, level, id, outcome }) => {
    app.workOn(level, id);
    expect(await app.answerOf(entry)).toStrictEqual(outcomes[outcome as Outcome]);
  });

  it('fails on links that cannot be read', async () => {
    app.workOn(Place, 13);
    await expect(app.answerOf(linked(new SetHyperlinkEntry(1), LandingPagePlace))).rejects.toThrow(
      SyntaxError,
    );
  });

  it('offers what the settings leave on at the level', async () => {
    const { planning } = app.getState().config;
    const picture = { ...planning.picture, place: 'Available', job: 'NotAvailable' } as const;
    const process = {
      ...planning.process,
      placeSignature: 'NotAvailable',
      jobSignature: 'Mandatory',
    } as const;
    const scan = { ...planning.scan, jobOverviewScanButton: 'NotAvailable' } as const;
    app.setSlices({ config: { planning: { ...planning, picture, process, scan } } });
    const answersAt = (linkType: LandingPageLinkType) =>
      answersOf(
        [new SetPictureEntry(1), new SetSignatureEntry(1), new SetScanEntry(1)].map((entry) =>
          linked(entry, linkType),
        ),
      );

    app.workOn(Job, 21);
    expect(await answersAt(LandingPagePlace)).toEqual([ask, skip, ask]);
    expect(await answersAt(SingleItemJob)).toEqual([skip, ask, skip]);
    app.workOn(Place, 11);
    expect(await answersAt(LandingPageJob)).toEqual([skip, ask, skip]);
  });

  it.each([
    { scanNfc: 'Available', isSupported: false, outcome: 'asked' },
    { scanNfc: 'NotAvailable', isSupported: true, outcome: 'asked' },
    { scanNfc: 'NotAvailable', isSupported: false, outcome: 'answered with nothing' },
  ] as const)(
    'an NFC scan is $outcome when the option is $scanNfc and the support of the device $isSupported',
    async ({ scanNfc, isSupported, outcome }) => {
      const { planning } = app.getState().config;
      app.setSlices({ config: { planning: { ...planning, scan: { ...planning.scan, scanNfc } } } });
      nfcHardware.isSupported = isSupported;
      expect(await app.answerOf(new ScanNfcEntry(1))).toStrictEqual(outcomes[outcome as Outcome]);
    },
  );

  it('asks for what a form has an item for, and for pallets without a form too', async () => {
    app.workOn(Job, 21);
    const answersTo = (singleItemId: number) =>
      answersOf(
        [new SetProblemEntry(1), new SetExtraInfoEntry(1), new SetPalletEntry(1)].map((entry) =>
          linked(entry, LandingPageJob, singleItemId),
        ),
      );
    expect(await answersTo(-1)).toEqual([skip, skip, ask]);

    const stc = new ShowTableContentsEntry(2);
    const choice = new Choice(3, false);
    const option = Object.assign(new ChoiceDetail(choice, 1, false), { id: 70, showOnJob: true });
    const problems = new ProblemForm(stc, choice);
    problems.addProblem(new Problem(problems, option, new AlphaNumericEntry(4)));
    const extraInfo = new ExtraInfoForm(stc, choice);
    extraInfo.addExtraInfo(new ExtraInfo(extraInfo, option, new AlphaNumericEntry(4)));
    const pallets = new PalletInfoForm(stc, choice);
    const amount = new NumericEntry(5);
    pallets.addPalletInfo(new PalletInfo(pallets, option, undefined, amount, amount));
    setRunningForms(new QuestionPathForms(stc, [problems, extraInfo, pallets]));
    expect(await answersTo(-1)).toEqual([ask, ask, ask]);
    expect(await answersTo(70)).toEqual([ask, ask, ask]);
    expect(await answersTo(71)).toEqual([skip, skip, skip]);
    expect(await answersTo(0)).toEqual([skip, skip, ask]);

    app.workOn(Place, 11);
    expect(await app.answerOf(linked(new SetPalletEntry(1), LandingPagePlace))).toEqual(skip);
  });

  it.each([
    { active: [], inactive: [1], singleItemId: -1, outcome: 'skipped' },
    { active: [1], inactive: [], singleItemId: -1, outcome: 'asked' },
    { active: [], inactive: [1], singleItemId: 1, outcome: 'asked' },
    { active: [1], inactive: [0], singleItemId: 0, outcome: 'asked' },
    { active: [1], inactive: [0], singleItemId: 2, outcome: 'skipped' },
    { active: [], inactive: [], singleItemId: 1, outcome: 'skipped' },
  ])(
    'a document of type $singleItemId is $outcome when $active are at work and $inactive no longer',
    async ({ active, inactive, singleItemId, outcome }) => {
      __setDbHelper({
        getDocTypesAtWork: async (isEvery: boolean) =>
          [...active, ...(isEvery ? inactive : [])].map((docTypeUniqueId) => ({ docTypeUniqueId })),
      } as unknown as QuestionPathDAL);
      const entry = Object.assign(new DocumentEntry(1), { singleItemId });
      expect(await app.answerOf(entry)).toStrictEqual(outcomes[outcome as Outcome]);
    },
  );

  it.each([
    { found: [] as number[], showCheckedOff: true, outcome: 'skipped' },
    { found: [999], showCheckedOff: true, outcome: 'skipped' },
    { found: [21, 22], showCheckedOff: true, outcome: 'asked' },
    { found: [21, 22], showCheckedOff: false, outcome: 'skipped' },
    { found: [21, 31], showCheckedOff: false, outcome: 'asked' },
  ])(
    'a table of the items $found is $outcome when showing checked-off ones is $showCheckedOff',
    async ({ found: planningIds, showCheckedOff, outcome }) => {
      store.dispatch(questionPathAction('setLtcRefs', { actionType: 2, entryId: 3, planningIds }));
      const entry = Object.assign(new ShowTableContentsEntry(1), {
        loadTableContentReferences: [3],
        showCheckedOff,
      });
      expect(await app.answerOf(entry)).toStrictEqual(outcomes[outcome as Outcome]);
    },
  );

  const filled = new BufferReference(1, BufferType.String);
  const unfilled = new BufferReference(2, BufferType.String);
  const day = new Mask(0, 'DD-MM-YYYY');
  it.each([
    { fields: { mask: day, proposeCurrentTime: true, autoSelect: false }, answer: ask },
    { fields: { proposeCurrentTime: true }, answer: ask },
    { fields: { mask: new Mask(0, '[0-9]{3}'), proposeCurrentTime: true }, answer: ask },
    { fields: { mask: day, proposeCurrentTime: true }, answer: '07-03-2026' },
    { fields: { mask: new Mask(0, 'HH.mm'), proposeCurrentTime: true }, answer: '00.30' },
    {
      fields: { mask: day, proposeCurrentTime: true, displayFromStorage: filled },
      answer: '01-02-2026',
    },
    { fields: { mask: day, proposeCurrentTime: true, displayFromStorage: unfilled }, answer: ask },
    { fields: { mask: day, proposeTimeInActivity: true }, answer: ask },
    {
      fields: { mask: day, proposeTimeInActivity: true },
      currentActivity: { startTime: new Date('2026-03-05T12:00:00Z') },
      answer: '05-03-2026',
    },
  ])('answers a date question that has $fields with $answer', async ({ fields, currentActivity, answer }) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-06T22:30:00Z') });
    app.setSlices({
      config: { user: { timezone: 'Europe/Helsinki' } },
      activityReducer: { currentActivity: currentActivity as Activity | undefined },
    });
    await app.buffers.setStringAsync(filled, '01-02-2026');

    const entry = Object.assign(new DateTimeEntry(1), { autoSelect: true }, fields);
    expect(await app.answerOf(entry)).toEqual(answer && new StringData(answer, true));
  });
});
