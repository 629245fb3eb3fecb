import { configureStore } from '@reduxjs/toolkit';
import {
  ActionType,
  AlphaNumericEntry,
  QuestionPathFeedback,
  QuestionPathImpl,
  QuestionPathType,
  SetSignatureEntry,
  SignatureData,
  StringData,
} from 'questionpath';
import { handleActivityResponse } from '@/activities/history/data/handleActivityResponse';
import { handleRealTimeEvent } from '@/activities/history/data/handleRealTimeEvent';
import { formatStatusResult } from '@/activities/history/data/realTimeEntries';
import { configActions } from '@/core/configuration/state/configActions';
import { settingActions } from '@/core/device/state/settingActions';
import { rootReducer } from '@/core/store/rootReducer';
import { createPersistor } from '@/core/store/saving/persistor';
import { SavedState } from '@/core/store/saving/SavedState';
import { store as appStore } from '@/core/store/store';
import type { AppStore } from '@/core/store/storeTypes';
import { openTextStore } from '@/platform/storage/openTextStore';
import { questionPathAction } from '@/questionpath/state/questionPathAction';
import { median } from './support/median';
import { weekOfWork } from './support/weekOfWork';

const pictureBytes = 20_000_000;
const letters = 200;
const signatureBytes = 50_000;
const answersMeasured = 200;
/** The number of positions in a row of the saved state, so that all lengths of the last row occur. */
const positionsMeasured = 100;

/** The time for saving the state after a change, compared with the bare work. */
export async function benchState(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const small = await startApp();
  const large = await startApp();
  const pictures = Array.from({ length: 20 }, (_, id) => ({
    userId: String(id),
    uri: 'x'.repeat(pictureBytes / 20),
  }));

  const savePictures = async () => {
    large.store.dispatch(settingActions.updateProfilePicture('me.jpg', [...pictures]));
    await large.flush();
  };
  const ofPictures = await compare(9, savePictures, () =>
    large.texts.setItem('bare', JSON.stringify({ pictures })),
  );

  const written = large.written();
  const ofLetter = await compare(letters, large.typeLetter, small.typeLetter);
  const bytesOfLetter = (large.written() - written) / letters;

  return [
    {
      name: 'Bytes saved for one typed letter beside 20 MB of pictures, to 100 KB',
      ratio: bytesOfLetter / 100_000,
      limit: 1,
    },
    {
      name: 'Saving one typed letter beside 20 MB of pictures, to without them',
      ratio: ofLetter,
      limit: 2,
    },
    {
      name: 'Saving 20 MB of pictures, to writing the bare text',
      ratio: ofPictures,
      limit: 2,
    },
  ];
}

/** The time for saving one more answer of a long question path with many pictures. */
export async function benchAnswers(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const small = await startApp();
  const large = await startApp();
  const pages = Array.from({ length: 20 }, (_, id) => ({
    docSessionId: String(id),
    base64: 'x'.repeat(pictureBytes / 40),
    attachment: { id: String(id), uri: '' },
  }));
  large.store.dispatch(questionPathAction('capturePicture', { images: pages }));
  for (const page of pages) large.store.dispatch(questionPathAction('getDocument', { ...page }));
  for (const app of [small, large]) {
    for (let answers = 0; answers < 200; answers++) await app.saveAnswer();
  }

  const written = large.written();
  const ofAnswer = await compare(answersMeasured, large.saveAnswer, small.saveAnswer);
  const bytesOfAnswer = (large.written() - written) / answersMeasured;

  return [
    {
      name: 'Bytes saved for one more answer after 200 answers, 20 pictures and 20 pages, to 20 KB',
      ratio: bytesOfAnswer / 20_000,
      limit: 1,
    },
    {
      name: 'Saving one more answer after 200 answers, 20 pictures and 20 pages, to without pictures and pages',
      ratio: ofAnswer,
      limit: 3,
    },
  ];
}

/** What is saved while the driver types about a customer who has signed, at the question that waits or in an answer. */
export async function benchSignature(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const app = await startApp();
  const { Activity: actionType } = ActionType;
  const drawing = 'x'.repeat(signatureBytes);
  const sign = (name: string) => new SignatureData(name, 1, true, drawing, '', false, '');
  const path = new QuestionPathImpl(1, QuestionPathType.PlyxQuestionPath, []);
  const earlier = new QuestionPathFeedback(path, 0, 0, new SetSignatureEntry(1), sign(''), undefined);
  const places: [where: string, type: (name: string) => unknown][] = [
    [
      'a new signature',
      (name) => app.store.dispatch(questionPathAction('setLastAnswer', { actionType, answer: sign(name) })),
    ],
    [
      'an earlier signature',
      (name) => {
        const feedback = earlier.withAnswer(sign(name));
        return app.store.dispatch(questionPathAction('currentFeedback', { actionType, feedback }));
      },
    ],
  ];
  const figures = [];
  for (const [where, type] of places) {
    type('');
    await app.flush();
    const written = app.written();
    for (let length = 1; length <= letters; length++) {
      type('a'.repeat(length));
      await app.flush();
    }
    const bytes = (app.written() - written) / letters;
    figures.push({
      name: `Bytes saved for one letter beside ${where}, to 10 KB`,
      ratio: bytes / 10_000,
      limit: 1,
    });
  }
  return figures;
}

/** The time for saving the position of the vehicle, for a driver of the fleet platform with a week of history. */
export async function benchPosition(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const app = await startApp(appStore);
  const trips = weekOfWork(5000);
  handleActivityResponse({ trips });
  await app.flush();

  const written = app.written();
  const { assetId } = trips[0]!;
  for (let count = 0; count < positionsMeasured; count++) {
    const timestamp = new Date().toISOString();
    const position = { timestamp, lat: 52 + count / 1000, lon: 5, speed: 80, heading: 90 };
    await handleRealTimeEvent(formatStatusResult(position, { assetId }), 'positions');
    await app.flush();
  }
  const bytes = (app.written() - written) / positionsMeasured;
  const { length } = appStore.getState().activities.tripsLocations;
  if (length !== 5000 + positionsMeasured) throw new Error(`The history holds ${length} positions`);
  return [{ name: 'Bytes saved for a position among 5,000, to 20 KB', ratio: bytes / 20_000, limit: 1 }];
}

async function startApp(
  store = configureStore({
    reducer: rootReducer,
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }),
  }) as AppStore,
) {
  const texts = openTextStore('bench');
  let bytes = 0;
  const setItem = (key: string, text: string) => {
    bytes += text.length;
    return texts.setItem(key, text);
  };
  const secrets = { getSecret: texts.getItem, setSecret: setItem, removeSecret: texts.removeItem };
  const { flush } = createPersistor(store, new SavedState({ ...texts, setItem }, secrets));
  await flush();
  let text = '';
  const path = new QuestionPathImpl(1, QuestionPathType.PlyxQuestionPath, []);
  return {
    store,
    texts,
    flush,
    written: () => bytes,
    async saveAnswer() {
      const { feedbacks } = store.getState().questionPath.activities;
      const id = feedbacks.length;
      const answer = new StringData(`Answer ${id}`, false);
      const feedback = new QuestionPathFeedback(path, id, id, new AlphaNumericEntry(id), answer, undefined);
      const action = { actionType: ActionType.Activity, feedbacks: [...feedbacks, feedback] };
      store.dispatch(questionPathAction('answerQuestion', action));
      await flush();
    },
    async typeLetter() {
      text += 'a';
      store.dispatch(configActions.setTimezone(text));
      await flush();
    },
  };
}

/** The ratio of the medians. The two take turns, because the load of the machine changes. */
async function compare(
  times: number,
  work: () => Promise<void>,
  other: () => Promise<void>,
): Promise<number> {
  const taken: [number[], number[]] = [[], []];
  for (let time = 0; time < times; time++) {
    for (const [index, step] of [work, other].entries()) {
      const start = performance.now();
      await step();
      taken[index]?.push(performance.now() - start);
    }
  }
  return median(taken[0]) / median(taken[1]);
}
