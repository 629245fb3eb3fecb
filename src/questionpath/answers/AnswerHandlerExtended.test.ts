import {
  AlphaNumericEntry,
  BufferReference,
  BufferType,
  CopyBufferToPlanningEntry,
  CopyBufferToPlanningOperation,
  CopyPlanningToBufferEntry,
  CopySystemToBufferEntry,
  DelayedTextMessage,
  EmptyData,
  FinishPlanningEntry,
  HiddenStringData,
  LoadTableContentsEntry,
  MessagePart,
  NumericCompareType,
  PlanningColumnIdType,
  PlanningContextProxy,
  PlanningFinished,
  PlanningLevelType,
  SearchArgument,
  SendTextMessageEntry,
  ShowTableContentsEntry,
  StcData,
  StringData,
  SystemParameterType,
  TextMessageSendType,
  TrailerConnectEntry,
  TrailerCouplingType,
  TrailerDisconnectEntry,
} from 'questionpath';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Activity } from '@/core/activity/Activity';
import { playDuties } from '@/core/testing/playDuties';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { configuration, startAnswering } from './testing/startAnswering';

const { Undefined, Trip, Place, Job, Product } = PlanningLevelType;
const { Started, Finished, FinishedNotCertain, Finished_Provisional, Canceled, NotStarted } = PlanningStatus;
const Column = PlanningColumnIdType;
const planning = {
  Trip: [
    { TripId: 1, ExternalStatus: Started, ExternalStatusTime: 5, StartActionId: 7, EndActionId: 8 },
    { TripId: 2, ExternalStatus: Finished, StartActionId: 8, EndActionId: 9 },
  ],
  Place: [
    {
      PlaceId: 11,
      ParentID: 1,
      ExternalStatus: Started,
      ExternalStatusTime: 5,
      ServerPlanningId: 1011,
      Name: 'Depot',
      Comment: 'gate 4;ring twice;dog',
      StartExecution: 820_000_000,
      Longitude: 52000,
      PlannedActionId: 7,
      StatusQp: 3,
      PlanningConfig: configuration({ 206: 'call first', 202: ['Map;https://map.example'] }),
    },
    { PlaceId: 12, ParentID: 1, ExternalStatus: NotStarted, PlannedActionId: 8, Comment: 'a\r\nb' },
    { PlaceId: 13, ExternalStatus: Finished_Provisional, PlannedActionId: 7 },
  ],
  Job: [
    { JobId: 21, ParentID: 11, ExternalStatus: Started },
    { JobId: 22, ParentID: 12, ExternalStatus: Started },
  ],
  Product: [
    { ProductId: 31, ParentID: 21, ExternalStatus: NotStarted, Type: 4 },
    { ProductId: 32, ParentID: 11, ExternalStatus: NotStarted },
    // Added by the driver.
    { ProductId: 33, ParentID: 11, Name: 'Crate' },
  ],
};

const int = new BufferReference(1, BufferType.Int);
const text = new BufferReference(1, BufferType.String);
const nothing = new EmptyData(true);

describe('AnswerHandlerExtended', () => {
  let app: Awaited<ReturnType<typeof startAnswering>>;

  beforeEach(async () => {
    app = await startAnswering(planning, { 5: '3 pallets', 6: 'Arrived' });
    await app.buffers.setStringAsync(text, 'before');
    await app.buffers.setIntAsync(int, 99);
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  it.each([
    { column: Column.PlanningId, string: '1011', number: 1011 },
    { column: Column.Display, string: 'Depot', number: undefined },
    { column: Column.Status, string: '4', number: 4 },
    { column: Column.FromExecutionTime, string: '820000000', number: 820_000_000 },
    { column: Column.PosX, string: '52000', number: 52000 },
    { column: Column.StartActionId, string: '7', number: 7 },
    { column: Column.MaximumDuration, string: '', number: undefined },
    { column: Column.EndActionId, string: '', number: undefined },
    { column: Column.Type, string: '', number: undefined },
    { column: Column.StatusQp, string: 'before', number: 99 },
    { column: Column.Unknown, string: 'before', number: 99 },
    { column: 99 as PlanningColumnIdType, string: 'before', number: 99 },
    { column: Column.Comment, commentPartId: -1, string: 'gate 4;ring twice;dog' },
    { column: Column.Comment, commentPartId: 1, string: 'ring twice' },
    { column: Column.Comment, commentPartId: 3, string: '' },
    { column: Column.Config, commentPartId: 206, string: 'callfirst' },
    { column: Column.Config, commentPartId: 202, string: '["Map;https://map.example"]' },
    { column: Column.Config, commentPartId: 207, string: '' },
  ])(
    'copies column $column, part $commentPartId, of a place as "$string"',
    async ({ column: columnIdType, commentPartId = 0, string, ...expected }) => {
      app.workOn(Job, 21);
      const fields = { planningLevel: Place, columnIdType, commentPartId, usedDelimiter: ';' };
      const copy = Object.assign(new CopyPlanningToBufferEntry(1), fields);
      await app.handle(copy, nothing);
      await app.handle(Object.assign(copy, { destinationBuffer: text }), nothing);
      expect(app.buffers.getString(text)).toBe(string);
      if (!('number' in expected)) return;
      await app.handle(Object.assign(copy, { destinationBuffer: int }), nothing);
      expect(app.buffers.getInt(int)).toBe(expected.number);
    },
  );

  it.each(['\\n', '\n'])(
    'divides a comment at its line breaks when the delimiter is %j',
    async (usedDelimiter) => {
      app.workOn(Place, 12);
      const fields = {
        planningLevel: Place,
        columnIdType: Column.Comment,
        usedDelimiter,
        destinationBuffer: text,
      };
      await app.handle(Object.assign(new CopyPlanningToBufferEntry(1), fields), nothing);
      expect(app.buffers.getString(text)).toBe('a');
    },
  );

  it('queues the question-path status of a place, from a buffer or from a fixed text', async () => {
    const copy = (fields: Partial<CopyBufferToPlanningEntry>) =>
      app.handle(
        Object.assign(
          new CopyBufferToPlanningEntry(1),
          { planningLevel: Place, columnIdType: Column.StatusQp },
          fields,
        ),
        nothing,
      );
    await copy({ fixedTextId: 5 });
    app.workOn(Product, 31);
    await copy({ fixedTextId: 5 });
    await copy({ sourceBuffer: int });
    await copy({ sourceBuffer: int, columnIdType: Column.Status });
    await copy({ sourceBuffer: int, planningLevel: Undefined });
    expect(app.queued).toEqual([
      new CopyBufferToPlanningOperation(5, 11, 3),
      new CopyBufferToPlanningOperation(5, 11, 99),
    ]);
    expect(await app.rowOf('Place', 11)).toMatchObject({ StatusQp: 3 });
  });

  it('copies what the app knows of the moment and the driver', async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-06T22:30:00.600Z') });
    app.setSlices({ config: { user: { timezone: 'Europe/Helsinki' } } });
    const copied = async (systemParameter: SystemParameterType, destinationBuffer: BufferReference) => {
      await app.handle(
        Object.assign(new CopySystemToBufferEntry(1), { systemParameter, destinationBuffer }),
        nothing,
      );
      return app.buffers.getString(destinationBuffer);
    };
    const Parameter = SystemParameterType;
    expect(await copied(Parameter.CurrentTimeInSecsSince2000Format, int)).toBe('826151400');
    expect(await copied(Parameter.CurrentTimeInYyymmddhhmmssFormat, text)).toBe('20260307003000');
    expect(await copied(Parameter.StartTimeActivityInSecsSince2000Format, int)).toBe('0');
    expect(await copied(Parameter.StartTimeActivityInYyyymmddhhmmssFormat, text)).toBe('');

    const startTime = new Date('2000-01-01T00:01:00Z');
    app.setSlices({ activityReducer: { currentActivity: Object.assign(new Activity(), { startTime }) } });
    expect(await copied(Parameter.StartTimeActivityInSecsSince2000Format, int)).toBe('60');
    expect(await copied(Parameter.StartTimeActivityInYyyymmddhhmmssFormat, text)).toBe('20000101020100');
    expect(await copied(Parameter.DriverId, text)).toBe('driver|1');
    expect(await copied(Parameter.DriverName, text)).toBe('Anna');
    expect(await copied(Parameter.CoDriverName, text)).toBe('Anna');
  });

  it.each([
    { planningLevel: Place, table: 'Place', id: 11, status: Finished_Provisional, opened: [] },
    {
      planningLevel: Trip,
      table: 'Trip',
      id: 1,
      status: Finished_Provisional,
      opened: [{ type: 'SET_QPFROM_SCREEN', payload: 'PlanningPage' }],
    },
  ])(
    'finishes the $table for now, and for good at the end of the path, unless that is taken back',
    async ({ planningLevel, table, id, status, opened }) => {
      const finish = Object.assign(new FinishPlanningEntry(1), { planningLevel });
      await app.handle(finish, nothing);
      expect(app.queued).toEqual([]);

      app.workOn(Job, 21);
      await app.handle(finish, nothing);
      expect(await app.rowOf(table, id)).toMatchObject({ ExternalStatus: status });
      expect(app.queued).toEqual([new PlanningFinished(5, new PlanningContextProxy(id, planningLevel))]);
      expect(app.dispatched.filter(({ type }) => type === 'SET_QPFROM_SCREEN')).toEqual(opened);
      await app.takeBack(finish, nothing);
      expect(await app.rowOf(table, id)).toMatchObject({ ExternalStatus: Started });
    },
  );

  it('leaves a finished trip finished, and still tells the end of the path', async () => {
    app.workOn(Trip, 2);
    await app.handle(Object.assign(new FinishPlanningEntry(1), { planningLevel: Trip }), nothing);
    expect(await app.rowOf('Trip', 2)).toMatchObject({ ExternalStatus: Finished });
    expect(app.queued).toHaveLength(1);
  });

  async function load(fields: Partial<LoadTableContentsEntry>) {
    await app.handle(
      Object.assign(new LoadTableContentsEntry(3), { resultCountStore: int }, fields),
      nothing,
    );
    const found = app.getState().questionPath.activities.ltcRefs.get(3);
    expect(app.buffers.getInt(int)).toBe(found?.length);
    return found;
  }

  it.each([
    { fields: { planningLevelType: Trip }, found: [1] },
    { fields: { planningLevelType: Trip, loadFinished: true }, found: [1, 2] },
    { fields: { planningLevelType: Trip, loadFinished: true, actionIdBased: 8 }, found: [1, 2] },
    { fields: { planningLevelType: Trip, loadFinished: true, actionIdBased: 9 }, found: [2] },
    { fields: { planningLevelType: Place }, found: [11, 12, 13] },
    { fields: { planningLevelType: Place, parentPlanningLevel: Trip }, found: [11, 12] },
    { fields: { planningLevelType: Place, parentPlanningLevel: Job }, found: [] },
    { fields: { planningLevelType: Place, actionIdBased: 7 }, found: [11, 13] },
    { fields: { planningLevelType: Job, parentPlanningLevel: Trip }, found: [21] },
    { fields: { planningLevelType: Product }, found: [32, 33] },
    { fields: { planningLevelType: Product, parentPlanningLevel: Place }, found: [32, 33] },
    { fields: { planningLevelType: Product, parentPlanningLevel: Job }, found: [31] },
    { fields: { planningLevelType: Product, parentPlanningLevel: Trip }, found: [] },
    { fields: { planningLevelType: Undefined }, found: [] },
  ])('finds $found for a table of $fields', async ({ fields, found }) => {
    expect(await load(fields)).toEqual(found);
  });

  it('finds nothing under a trip or place that nobody is busy with', async () => {
    app = await startAnswering({ Place: [{ PlaceId: 12, ParentID: 2 }], Job: [{ JobId: 21, ParentID: 12 }] });
    expect(await load({ planningLevelType: Place, parentPlanningLevel: Trip })).toEqual([]);
    expect(await load({ planningLevelType: Job })).toEqual([]);
    expect(await load({ planningLevelType: Product })).toEqual([]);
  });

  // Flags: loadFinished, endActionBased, startActionBased.
  it.each([
    { flags: [false, false, false], admitted: [Started, Finished_Provisional] },
    { flags: [false, false, true], admitted: [Finished_Provisional] },
    { flags: [false, true, false], admitted: [Started] },
    { flags: [false, true, true], admitted: [] },
    { flags: [true, false, false], admitted: [Started, Finished, Finished_Provisional, FinishedNotCertain] },
    { flags: [true, false, true], admitted: [Finished, Finished_Provisional, FinishedNotCertain] },
    { flags: [true, true, false], admitted: [Started, Finished, FinishedNotCertain] },
    { flags: [true, true, true], admitted: [Finished, FinishedNotCertain] },
  ])('admits the statuses $admitted with the flags $flags', async ({ flags, admitted }) => {
    const statuses = [Started, Finished, Finished_Provisional, Canceled, FinishedNotCertain];
    // Each trip has its status as its id.
    app = await startAnswering({ Trip: statuses.map((id) => ({ TripId: id, ExternalStatus: id })) });
    const [loadFinished, endActionBased, startActionBased] = flags;
    expect(await load({ planningLevelType: Trip, loadFinished, endActionBased, startActionBased })).toEqual(
      admitted,
    );
  });

  it('finds only items that match every search argument', async () => {
    const { EqualTo, GreaterThan, LessThan } = NumericCompareType;
    const name = new SearchArgument(Column.Display, text, EqualTo);
    const startsLater = new SearchArgument(Column.FromExecutionTime, int, LessThan);
    await app.buffers.setStringAsync(text, 'Depot');
    await app.buffers.setIntAsync(int, 800_000_000);
    const find = async (planningLevelType: PlanningLevelType, ...searchArguments: SearchArgument[]) => {
      const fields = { planningLevelType, searchArguments };
      await app.handle(Object.assign(new LoadTableContentsEntry(3), fields), nothing);
      return app.getState().questionPath.activities.ltcRefs.get(3);
    };
    expect(await find(Place, name, startsLater)).toEqual([11]);
    expect(await find(Place, name, new SearchArgument(Column.FromExecutionTime, int, GreaterThan))).toEqual(
      [],
    );
    expect(await find(Place, new SearchArgument(Column.StatusQp, int, GreaterThan))).toContain(11);
    expect(await find(Trip, new SearchArgument(Column.PosX, int, GreaterThan))).toEqual([]);
    expect(await find(Place, new SearchArgument(Column.Config, text, EqualTo))).toEqual([]);
  });

  it('checks off the item that was picked from a table, when the table asks for it', async () => {
    const pick = (checkOffTemporary: boolean, id: number) =>
      app.handle(
        Object.assign(new ShowTableContentsEntry(1), { checkOffTemporary }),
        new StcData(new PlanningContextProxy(id, Product), 'Pallet'),
      );
    await pick(true, 999);
    await pick(false, 31);
    await pick(true, 32);
    expect(await app.rowOf('Product', 31)).toMatchObject({ ExternalStatus: NotStarted });
    expect(await app.rowOf('Product', 32)).toMatchObject({ ExternalStatus: Finished_Provisional });
  });

  it.each([
    { version: 'v1', sendType: TextMessageSendType.Immediately, sent: ['Arrived'], queued: [] },
    {
      version: 'v1',
      sendType: TextMessageSendType.UponFinishingQuestionPath,
      sent: [],
      queued: [new DelayedTextMessage(5, 'Arrived')],
    },
    { version: 'v2', sendType: TextMessageSendType.Immediately, sent: [], queued: [] },
    { version: 'v2', sendType: TextMessageSendType.UponFinishingQuestionPath, sent: [], queued: [] },
  ] as const)(
    'sends $sent and queues $queued in $version with type $sendType',
    async ({ version, sendType, sent, queued }) => {
      const messages: string[] = [];
      playDuties({ sendTextMessage: async (message) => void messages.push(message) });
      app.setSlices({ auth: { selectedAppVersion: version } });
      const messageParts = [new MessagePart(0, 6, undefined, false)];
      const entry = Object.assign(new SendTextMessageEntry(1), { sendType, messageParts });
      await app.handle(entry, new HiddenStringData('Arrived', true));
      expect(messages).toEqual(sent);
      expect(app.queued).toEqual(queued);
    },
  );

  it('couples and uncouples the trailer', async () => {
    const { connect, disconnect } = app.trailers;
    const { CoupleManually, UncoupleManually } = TrailerCouplingType;
    const type = (trailerCoupling: TrailerCouplingType, answer: string) =>
      app.handle(
        Object.assign(new AlphaNumericEntry(1), { trailerCoupling, storage: text }),
        new StringData(answer, false),
      );
    await type(TrailerCouplingType.None, 'T-1');
    await type(CoupleManually, 'T-2');
    expect(connect.mock.calls).toEqual([['T-2']]);
    expect(disconnect).not.toHaveBeenCalled();

    await type(UncoupleManually, 'T-3');
    await app.handle(Object.assign(new TrailerConnectEntry(1), { sourceBuffer: text }), nothing);
    expect(connect.mock.calls).toEqual([['T-2'], ['T-3']]);
    expect(disconnect).toHaveBeenCalledOnce();
    await app.handle(new TrailerDisconnectEntry(1), nothing);
    expect(disconnect).toHaveBeenCalledTimes(2);
  });
});
