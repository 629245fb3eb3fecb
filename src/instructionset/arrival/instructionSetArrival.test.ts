import { deflateSync } from 'node:zlib';
import type { UnknownAction } from '@reduxjs/toolkit';
import {
  ActionType,
  InstructionType,
  QuestionPathTraverser,
  QuestionPathType,
  SelectedChoice,
} from 'questionpath';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { environments } from '@/core/environments/environments';
import { logger } from '@/core/logging/logger';
import type { AppStore } from '@/core/store/storeTypes';
import { recordActions } from '@/core/store/testing/recordActions';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { playDuties } from '@/core/testing/playDuties';
import { deleteDatabase } from '@/platform/storage/database';
import { driverDay, driverDayVersion } from '~/services/instructionsets/driverDay';
import { workflows } from '~/services/instructionsets/workflows';
import { type RunningServices, startServices } from '~/services/startServices';
import { __setDbHelper, getDbHelper } from '../store/getDbHelper';
import type { QuestionPathDAL_V2 } from '../store/QuestionPathDAL_V2';
import { questionPathFiles } from '../store/questionPathFiles';
import { InstructionSetXmlParser_V2 } from './InstructionSetXmlParser_V2';
import { InstructionsetResponseDecoder } from './InstructionsetResponseDecoder';
import { instructionSetArrival } from './instructionSetArrival';
import { instructionsetMessageTypes } from './instructionsetSender';
import { QuestionPathReceiver } from './QuestionPathReceiver';

let services: RunningServices;
let app: AppStore;
let actions: UnknownAction[];
const host = {
  stopQuestionPaths: vi.fn(),
  startQuestionPaths: vi.fn(),
  loadActions: () => ({ type: 'actions shown' }) as never,
};

beforeAll(async () => {
  services = await startServices();
  Object.assign(environments[0], { driverBFF: services.url });
});
afterAll(() => services.stop());

beforeEach(async () => {
  services.switches.reset();
  const user = { sub: 'auth0|jan', [userTokenClaims.dovra]: { driverId: 1001 } };
  app = resetStore({ auth: { selectedAppVersion: 'v1', user, vehicle: { id: 12 } } });
  actions = recordActions(app);
  playDuties(host);
  __setDbHelper();
  BFFClient.initialize();
  BFFClient.setTokenCallBack(async () => 'token');
  BFFClient.addMessageTypeToBeQueued(instructionsetMessageTypes.getInstructionSetReply);
  BFFClient.addResponseReceiver(new QuestionPathReceiver());
  BFFClient.addStore(app);
  await BFFClient.initQueueDb();
});
afterEach(() => Promise.all([...Object.values(questionPathFiles), 'bffQueue.db'].map(deleteDatabase)));

const requests = () => services.switches.arrived.map(({ method, url }) => `${method} ${url}`);
const shown = () => actions.filter(({ type }) => type === 'actions shown').length;
/** The states and events that the store has received, without those of the connection. */
const told = () =>
  actions
    .filter(({ type }) => /^QP_|^SET_LINK|shown$/.test(type))
    .map(({ type, payload }) => (payload as { state?: string } | undefined)?.state ?? type);

const pack = (text: string) => deflateSync(text).toString('base64');

async function arrive(text: string): Promise<unknown> {
  await app.dispatch(instructionSetArrival.decodeIs(9, text));
  return vi.waitFor(() => {
    const reply = services.switches.arrived.find(({ url }) => url === '/v1/instructionsets/9/reply');
    expect(reply).toBeDefined();
    return reply?.body;
  });
}

describe('the instruction set of the linked vehicle', () => {
  it('is fetched, stored and reported, and asked for again only when it is wanted', async () => {
    await app.dispatch(instructionSetArrival.requestIs());
    await vi.waitFor(() =>
      expect(requests()).toContain(`POST /v1/instructionsets/${driverDayVersion}/reply`),
    );
    expect(services.switches.arrived.at(-1)?.body).toEqual({ vehicleId: '12', status: 'UpdateDone' });
    expect(told()).toEqual(['loading', 'QP_CLEAR_ALL_DATA', 'QP_SET_PAUSE_TRIP_ACTION', 'actions shown']);
    const store = (await getDbHelper())!;
    expect((await store.getCurrentVersion()).version).toBe(driverDayVersion);
    expect(
      (await store.getUnplannedActions(ActionType.Activity)).map(({ englishName }) => englishName),
    ).toEqual(['Driving', 'Waiting', 'Loading', 'Border', 'Refuelling', 'Rest', 'Arrival', 'Damage']);

    services.switches.reset();
    await app.dispatch(instructionSetArrival.requestIs());
    await vi.waitFor(() => expect(shown()).toBe(2));
    await app.dispatch(instructionSetArrival.requestIs(true));
    await vi.waitFor(() => expect(shown()).toBe(3));
    expect(requests().slice(0, 2)).toEqual([
      `GET /v1/instructionsets/${driverDayVersion}?vehicleId=12`,
      'GET /v1/instructionsets/-1?vehicleId=12',
    ]);
  });

  it('that comes or is refused when the driver works with the stored one waits for his next vehicle', async () => {
    setSlices(app, {
      questionPath: { ...app.getState().questionPath, loadingState: questionPathLoadingStates.actionsReady },
    });
    services.switches.answerWith({ path: '/v1/instructionsets', status: 401, times: 1 });
    await app.dispatch(instructionSetArrival.requestIs());
    await app.dispatch(instructionSetArrival.requestIs());
    await app.dispatch(instructionSetArrival.decodeIs(9, pack(driverDay())));
    expect(told()).toEqual([]);
    expect((await (await getDbHelper())!.getCurrentVersion()).version).toBe(0);
  });

  it('cannot be linked when the backend refuses', async () => {
    const errors = [
      { message: 'first' },
      { message: 'No instruction set', field: 'vehicleId', type: 'NotFound' },
    ];
    services.switches.answerWith({
      path: '/v1/instructionsets',
      status: 400,
      body: { message: 'No', errors },
    });
    await app.dispatch(instructionSetArrival.requestIs());
    expect(actions).toContainEqual({
      type: 'SET_LINK_STATUS',
      payload: { state: 'linkingError', error: errors[1] },
    });
  });

  it.each([
    ['then comes', 2, ['loading', 'QP_CLEAR_ALL_DATA', 'QP_SET_PAUSE_TRIP_ACTION', 'actions shown']],
    ['the stored one serves when it stays so', 3, ['actions shown']],
  ])('is asked for again when the backend is busy, and %s', async (_case, times, expected) => {
    services.switches.answerWith({ path: '/v1/instructionsets', status: 503, body: {}, times });
    await app.dispatch(instructionSetArrival.requestIs());
    await vi.waitFor(() => expect(told()).toEqual(expected));
    expect(requests().filter((request) => request.startsWith('GET'))).toHaveLength(3);
  });

  it.each([
    { answer: 'its set', status: 200, body: { id: 8, instructionset: pack(driverDay()) } },
    { answer: 'a refusal', status: 400, body: { message: 'No', errors: [] } },
  ])('changes nothing when it answers with $answer after the driver took another', async (answer) => {
    services.switches.answerWith({ path: '/v1/instructionsets', ...answer });
    // The token callback runs after the request was built, so the driver changes his vehicle while it is under way.
    BFFClient.setTokenCallBack(async () => {
      setSlices(app, { auth: { vehicle: { id: 13 } } });
      return 'token';
    });
    await app.dispatch(instructionSetArrival.requestIs());
    expect(requests()).toEqual(['GET /v1/instructionsets/0?vehicleId=12']);
    // Sets are stored in their order: an earlier one would show up here first.
    await app.dispatch(instructionSetArrival.decodeIs(9, undefined));
    expect(told()).toEqual(['actions shown']);
  });
});

describe('a damaged instruction set', () => {
  // Without compression, so that the changed letter is unpacked as another letter.
  const stored = deflateSync(driverDay(), { level: 0 }).toString('latin1');
  const withFlippedBit = btoa(stored.replace('Refuelling', 'Refuellinf'));

  it.each([
    ['no base64', '%%%', 'UncompressError'],
    ['no zlib stream', btoa('Good morning'), 'UncompressError'],
    ['a flipped bit', withFlippedBit, 'UncompressError'],
    ['a line break at its end', pack(`${driverDay()}\n`), 'UncompressError'],
    ['another declaration', pack(driverDay().replace('utf-8', 'UTF-8')), 'UncompressError'],
    ['no XML', pack('<?xml version="1.0" encoding="utf-8"?><IS><Menus></IS>'), 'ParsingError'],
    ['no header', pack('<?xml version="1.0" encoding="utf-8"?><IS></IS>'), 'ParsingError'],
  ])('with %s leaves the driver the one that worked', async (_case, text, status) => {
    await app.dispatch(instructionSetArrival.decodeIs(8, pack(driverDay())));
    actions.length = 0;
    const error = vi.spyOn(logger, 'error');
    expect(await arrive(text)).toEqual({ vehicleId: '12', status });
    expect(error).toHaveBeenCalled();
    expect((await (await getDbHelper())?.getAllActions())?.length).toBe(15);
    expect(told()).toEqual(status === 'UncompressError' ? ['actions shown'] : ['loading', 'loadingFailed']);
  });

  it('brings the old actions back when the new ones cannot be stored', async () => {
    await app.dispatch(instructionSetArrival.decodeIs(8, pack(driverDay())));
    actions.length = 0;
    await (await getDbHelper())?.db.executeQuery('DROP TABLE IS_DocTypeAtWork');
    expect(await arrive(pack(driverDay()))).toEqual({ vehicleId: '12', status: 'ParsingError' });
    expect(told()).toEqual(['loading', 'QP_CLEAR_ALL_DATA', 'loadingFailed', 'actions shown']);
    expect((await (await getDbHelper())?.getAllActions())?.length).toBe(15);
  });
});

it('a set with entries and paths that are not there is stored and can be walked', async () => {
  const { AlphaNumeric, Choice, LoadQuestionPath } = InstructionType;
  const unknown = 999;
  const missingPath = `<ISRef><Instruction>${LoadQuestionPath}</Instruction><ID>404</ID></ISRef>`;
  const kinds = [unknown, Choice, unknown, AlphaNumeric];
  const set = `<?xml version="1.0" encoding="utf-8"?><IS><InstructionSetInfo><Version>9</Version></InstructionSetInfo>
    <QuestionPaths><KrPlyxQuestionPath id="1">
      ${kinds.map((kind, id) => `<R><Instruction>${kind}</Instruction><ID>${id}</ID></R>`).join('')}
    </KrPlyxQuestionPath></QuestionPaths><Entries>
      ${kinds.map((kind, id) => `<E id="${id}"><Instruction>${kind}</Instruction><Choice>${missingPath}</Choice></E>`).join('')}
    </Entries></IS>`;
  const debug = vi.spyOn(logger, 'debug');
  expect(await arrive(pack(set))).toEqual({ vehicleId: '12', status: 'UpdateDone' });
  expect(debug.mock.calls.filter((parts) => parts.includes(unknown))).toHaveLength(2);

  const store = (await getDbHelper())!;
  const traverser = new QuestionPathTraverser(
    (await store.getQuestionPathById(1, QuestionPathType.PlyxQuestionPath))!,
    undefined,
    { getAutomaticAnswerAsync: async () => undefined },
    undefined,
    {
      getQuestionPathAsync: async ({ id }) =>
        (await store.getQuestionPathById(id, QuestionPathType.DovraQuestionPath))?.entries,
    },
  );
  await traverser.startAsync(0);
  expect(traverser.getCurrentQuestion()?.instructionType).toBe(Choice);
  await traverser.answerCurrentQuestionAsync(new SelectedChoice(0, false));
  expect(traverser.getCurrentQuestion()?.instructionType).toBe(AlphaNumeric);
});

it('two sets that arrive at once are stored one after the other', async () => {
  const stored: string[] = [];
  const versionOf = async (version: number) => {
    const set = driverDay().replace(/<Version>\d+/, `<Version>${version}`);
    await app.dispatch(instructionSetArrival.decodeIs(version, pack(set)));
    stored.push(`${(await (await getDbHelper())?.getCurrentVersion())?.version}`);
  };
  await Promise.all([versionOf(11), versionOf(12)]);
  expect(stored.at(-1)).toBe('12');
  expect((await (await getDbHelper())?.getAllActions())?.length).toBe(15);
});

it('nothing is stored for a driver who has left his vehicle', async () => {
  setSlices(app, { auth: { vehicle: undefined } });
  await app.dispatch(instructionSetArrival.decodeIs(9, pack(driverDay())));
  expect(told()).toEqual([]);
});

it('a workflow of the second generation is fetched and stored with its action', async () => {
  setSlices(app, { auth: { selectedAppVersion: 'v2' } });
  const store = (await getDbHelper()) as QuestionPathDAL_V2;
  for (const { id, versionId, questionPathId } of workflows) {
    const response = await fetch(services.url + driverBFFRoutes.fetchWorkflowById(id), {
      headers: { Authorization: 'Bearer token' },
    });
    const workflow = await response.json();
    expect(workflow).toMatchObject({ id, versionId, deviceXmlQuestionPathId: questionPathId });
    const xml = await InstructionsetResponseDecoder.decodeIs(id, workflow.deviceXml);
    expect(await new InstructionSetXmlParser_V2(store).parseIsFromString(xml!, questionPathId)).toBe(true);
    expect(await store.getActionByQpId(questionPathId, versionId)).toMatchObject({ questionPathId });
    expect(await store.hasQuestionPath(questionPathId, QuestionPathType.PlyxQuestionPath, versionId)).toBe(
      true,
    );
  }
});
