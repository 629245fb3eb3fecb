import {
  DocumentData,
  type EntryData,
  FormFeatureType,
  PlanningContextProxy,
  PlanningLevelType,
  SetPictureData,
  SignatureData,
  SignatureFormData,
  StringData,
} from 'questionpath';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { BffMessage } from '@/core/bff/BffMessage';
import type { FormsState, QuestionPathState } from '@/questionpath/state/QuestionPathState';
import { loadApp, type RunningApp } from '@/questionpath/testing/loadApp';
import { confirmAnswer } from './confirmAnswer';

const place = new PlanningContextProxy(5, PlanningLevelType.Place);
const image = (docSessionId: string, base64: string) => ({
  docSessionId,
  base64,
  attachment: { id: base64, uri: base64 },
});
const uploads: unknown[] = [];
let app: RunningApp;

beforeAll(async () => {
  app = await loadApp('http://backend.test', 'v1');
});
beforeEach(async () => {
  uploads.length = 0;
  // Without network the client keeps the request, and rejects.
  vi.spyOn(app.BFFClient, 'sendMessage').mockImplementation(async ({ messageType, body }: BffMessage) => {
    if (messageType === 'UPLOAD_DOC_IMAGE') uploads.push(JSON.parse(body ?? ''));
    throw new Error('not sending message because no internet connection');
  });
  const action = (await app.db.getAllActions()).find(({ englishName }) => englishName === 'Waiting')!;
  await app.store.dispatch(app.actions.start(action));
});
afterEach(() => app.store.dispatch(app.actions.closeQp(app.ActionType.Activity, 2)));

/** The only question of the path is answered, which closes it at once. */
async function answerLastQuestion(
  answer: EntryData,
  questionPath: Partial<QuestionPathState>,
): Promise<void> {
  app.setSlices({ questionPath: { ...questionPath, processing: false } });
  const answered = app.store.dispatch(confirmAnswer(app.ActionType.Activity, answer));
  await app.store.dispatch(app.actions.closeQp(app.ActionType.Activity, 1));
  await answered;
}
const forms = (formFeatureType: FormFeatureType, currentAnswer: FormsState['currentAnswer']) =>
  ({ feedbacks: [], currentForm: { formFeatureType, formId: 9 }, currentAnswer }) as unknown as FormsState;

it('the pictures of the last question go out although the path is closed and has emptied them', async () => {
  await answerLastQuestion(new SetPictureData(['B', 'C'], 'Torn foil'), {
    attachedImages: [image('earlier', 'A'), image('mine', 'B'), image('mine', 'C')],
  });
  await vi.waitFor(() => expect(uploads).toHaveLength(1));
  expect(uploads[0]).toMatchObject({
    uid: 'mine',
    comment: 'Torn foil',
    images: [{ imageFile: 'B' }, { imageFile: 'C' }],
  });
  expect(app.state().attachedImages).toEqual([]);
});

it('the queue has the pictures before the answer can end their path', async () => {
  const queued: string[] = [];
  vi.spyOn(app.BFFClient, 'sendMessage').mockImplementation(async ({ messageType }) => {
    if (messageType === 'UPLOAD_DOC_IMAGE') await new Promise((resolve) => setTimeout(resolve, 20));
    queued.push(messageType);
    return undefined;
  });
  await answerLastQuestion(new SetPictureData(['A'], ''), { attachedImages: [image('mine', 'A')] });
  expect(queued).toEqual(['UPLOAD_DOC_IMAGE', 'SEND_QP_FEEDBACK', 'CLOSE_QP']);
});

it('scanned pages bear the kind of their own document', async () => {
  const answer = new DocumentData(1, '', 'mine', 3, 'Waybill');
  const questionPath = {
    scannedPages: [
      { ...image('other', 'O'), docType: { choiceIndex: 1 } },
      { ...image('mine', 'P'), docType: { choiceIndex: 3 } },
    ],
  };
  await answerLastQuestion(answer, questionPath);
  await vi.waitFor(() => expect(uploads).toMatchObject([{ docType: 3, images: [{ imageFile: 'P' }] }]));
});

it('a signature goes out with its own answer alone, and the driver can go on without network', async () => {
  const signatureImage = { image: 'S', uid: 'sign-1' };
  await answerLastQuestion(new StringData('Earlier question', false), {
    forms: forms(FormFeatureType.Signature, undefined),
    signatureImage,
  });
  expect(uploads).toEqual([]);

  const answer = Object.assign(new SignatureFormData(9, place, 1), { signaturePictureId: 'sign-1' });
  await answerLastQuestion(new SignatureData('Ms Jansen', 3, true, 'S', '', false, ''), {
    forms: forms(FormFeatureType.Signature, answer),
    signatureImage,
  });
  expect(uploads).toMatchObject([{ uid: 'sign-1', images: [{ imageFile: 'S' }] }]);
  expect(app.state().processing).toBe(false);
});
