import {
  ActionType,
  AlphaNumericEntry,
  BufferReference,
  BufferType,
  NumericEntry,
  QuestionPathFeedback,
  QuestionPathImpl,
  QuestionPathType,
  SetNextViewEntry,
  StringData,
} from 'questionpath';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { store } from '@/core/store/store';
import type { InstructionSetStore } from '@/instructionset/InstructionSetStore';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { questionPathAction } from '../state/questionPathAction';
import { answersOf } from './answersOf';
import { QuestionPathModule } from './QuestionPathModule';

const { Registration } = ActionType;
const { dispatch, getState } = store;

/** Path 7 asks for a text and a number; there is no other. */
const path = () =>
  new QuestionPathImpl(7, QuestionPathType.PlyxQuestionPath, [new AlphaNumericEntry(1), new NumericEntry(2)]);
const db = {
  getQuestionPathById: async (id: number) => (id === 7 ? path() : undefined),
} as unknown as InstructionSetStore;
const get = (isNewQp?: boolean, qpId?: number) =>
  QuestionPathModule.getTraverser(Registration, dispatch, getState, isNewQp, qpId, db);
const saveAnswer = () => {
  const feedback = new QuestionPathFeedback(
    path(),
    0,
    1000,
    new AlphaNumericEntry(1),
    new StringData('a', false),
    undefined,
  );
  dispatch(questionPathAction('setFeedbacks', { actionType: Registration, feedbacks: [feedback] }));
};

beforeEach(() => {
  dispatch(questionPathAction('setResetQuestionPath', {}));
});
afterEach(() => {
  QuestionPathModule.stop();
  QuestionPathModule.start();
});

describe('a running path', () => {
  it('is built from the state by whoever asks first, and once', async () => {
    expect(await get()).toBeUndefined();
    saveAnswer();
    const [first, second] = await Promise.all([get(), get()]);
    expect(first?.getCurrentQuestion()?.id).toBe(2);
    expect(second).toBe(first);
    expect(await get(false, 8)).toBe(first);
    expect(await QuestionPathModule.getTraverser(Registration, dispatch, getState)).toBe(first);
  });

  it('keeps what the answers behind an edit had queued when the edit is left after a restart', async () => {
    const entries = [new AlphaNumericEntry(1), new AlphaNumericEntry(2), new SetNextViewEntry(3)];
    const store = {
      getQuestionPathById: async () => new QuestionPathImpl(8, QuestionPathType.PlyxQuestionPath, entries),
    } as unknown as InstructionSetStore;
    const build = async () =>
      (await QuestionPathModule.getTraverser(Registration, dispatch, getState, false, 8, store))!;
    const queued = () => traverser.getOnQuestionPathCompleteOperations().map(({ feedbackId }) => feedbackId);
    const answer = (text: string) => traverser.answerCurrentQuestionAsync(new StringData(text, false));

    let traverser = await build();
    await traverser.startAsync(1000);
    await answer('a');
    await answer('b');
    expect(queued()).toEqual([2]);
    await traverser.rewindAsync(0, 1000, true);
    await answer('a');
    dispatch(questionPathAction('answerQuestion', { actionType: Registration, ...answersOf(traverser) }));

    QuestionPathModule.stop();
    QuestionPathModule.start();
    traverser = await build();
    expect([traverser.getCurrentQuestion()?.id, queued()]).toEqual([2, []]);
    await traverser.undoRewindAsync(1000);
    expect([traverser.getCurrentQuestion()?.id, queued()]).toEqual([undefined, [2]]);
  });

  it('makes room for a new one, but not for one that cannot be found', async () => {
    const first = await get(true, 7);
    expect(await get(true, 8)).toBeUndefined();
    expect(await get()).toBe(first);
    const [second, third] = await Promise.all([get(true, 7), get(true, 7)]);
    expect(new Set([first, second, third]).size).toBe(3);
    expect(await get()).toBe(third);
  });

  it('does not outlive the instruction set that it was read from', async () => {
    const onItsWay = get(true, 7);
    QuestionPathModule.stop();
    QuestionPathModule.start();
    expect(await onItsWay).toBeUndefined();
    expect(await QuestionPathModule.getTraverser(Registration, dispatch, getState)).toBeUndefined();
  });
});

it('buffers are kept in the state and come back from there', async () => {
  const buffers = () => QuestionPathModule.getBufferProvider()!.getBuffers();
  const price = new BufferReference(1, BufferType.Double);
  const name = new BufferReference(1, BufferType.String);
  await get(true, 7);
  await buffers().setDoubleAsync(price, 5);
  await buffers().setStringAsync(name, 'Anna');
  await buffers().removeAsync(name);
  expect(getState().questionPath).toMatchObject({
    doubleBuffers: new Map([[1, '5.0']]),
    stringBuffers: new Map(),
  });

  QuestionPathModule.stop();
  expect(QuestionPathModule.getBufferProvider()).toBeUndefined();
  expect(QuestionPathModule.getTextProvider()).toBeUndefined();
  QuestionPathModule.start();
  await get(true, 7);
  expect(buffers().getInt(price)).toBe(5);
});

it.each([
  ['another vehicle', 34, undefined],
  ['the same vehicle', 12, 120_500],
])(
  'the odometer that a driver has entered counts for the vehicle that he entered it in: %s',
  async (_which, id, expected) => {
    const link = (vehicleId: number) =>
      dispatch({ type: auth0ActionTypes.linkVehicle, payload: { id: vehicleId, sessionId: 's' } });
    const odometer = new BufferReference(1, BufferType.Int);
    const buffers = () => QuestionPathModule.getBufferProvider()!.getBuffers();
    link(12);
    await get(true, 7);
    await buffers().setIntAsync(odometer, 120_500);

    dispatch({ type: auth0ActionTypes.logout });
    link(id);
    await get(true, 7);
    expect(buffers().getInt(odometer)).toBe(expected);
    expect(getState().questionPath.intBuffers.get(1)).toBe(expected);
  },
);
