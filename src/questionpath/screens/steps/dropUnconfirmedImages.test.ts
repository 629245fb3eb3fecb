import {
  ActionType,
  DocumentData,
  type EntryData,
  PictureEntry,
  PlanningContextProxy,
  PlanningLevelType,
  QuestionPathFeedback,
  type QuestionPathFormFeedback,
  QuestionPathImpl,
  QuestionPathType,
  SetPictureData,
} from 'questionpath';
import { expect, it } from 'vitest';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { dropUnconfirmedImages } from './dropUnconfirmedImages';

const path = new QuestionPathImpl(1, QuestionPathType.PlyxQuestionPath, []);
const place = new PlanningContextProxy(5, PlanningLevelType.Place);
const answerWith = (data: EntryData) =>
  new QuestionPathFeedback(path, 0, 0, new PictureEntry(1), data, place);
const image = (docSessionId: string, id: string) => ({
  docSessionId,
  base64: '',
  attachment: { id, uri: id },
});

it('a question left unanswered loses its images, and no other does, with forms or without', () => {
  const store = resetStore();
  const { activities, registrations, forms } = store.getState().questionPath;
  setSlices(store, {
    questionPath: {
      qpDetails: { actionType: ActionType.Registration, visible: true },
      activities: {
        ...activities,
        feedbacks: [answerWith(new SetPictureData(['a'], ''))],
        lastAnswer: new SetPictureData(['aside'], ''),
      },
      registrations: {
        ...registrations,
        feedbacks: [answerWith(new DocumentData(1, '', 'paper', -1, ''))],
        lastAnswer: new SetPictureData(['b'], ''),
      },
      forms: { ...forms, feedbacks: [{ groupKey: 'form' } as QuestionPathFormFeedback] },
      attachedImages: [
        image('answered', 'a'),
        image('now', 'b'),
        image('form', 'c'),
        image('other', 'aside'),
      ],
      scannedPages: [image('now', 'd'), image('paper', 'e')],
    },
  });
  store.dispatch(dropUnconfirmedImages(new PictureEntry(2)));
  const { attachedImages, scannedPages } = store.getState().questionPath;
  expect(attachedImages.map(({ attachment }) => attachment.id)).toEqual(['a', 'c', 'aside']);
  expect(scannedPages.map(({ attachment }) => attachment.uri)).toEqual(['e']);
});
