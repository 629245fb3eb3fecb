import { ActionType, FormFeatureType } from 'questionpath';
import { expect, it } from 'vitest';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import type { QuestionPathState, SentImages } from '../state/QuestionPathState';
import { takeImages } from './imageUploads';

const image = (docSessionId: string, name: string, choiceIndex?: number) => ({
  docSessionId,
  base64: name,
  attachment: { id: name, uri: name },
  docType: { choiceIndex },
});
const { DocumentScan, Picture, Signature } = FormFeatureType;
const sent = (names: string[], more: Partial<SentImages> = {}): QuestionPathState['sentImages'] => ({
  mine: { askedBy: 1, names, comment: '', ...more },
});
const pages = [image('mine', 'p1', 0), image('mine', 'p2', 0), image('other', 'p3', 1)];
const waybill = { docType: 0 };

it.each<[string, FormFeatureType, Partial<QuestionPathState>, string[] | undefined]>([
  ['a new document', DocumentScan, { scannedPages: pages }, ['p1', 'p2']],
  ['nothing', DocumentScan, { scannedPages: pages, sentImages: sent(['p1', 'p2'], waybill) }, undefined],
  ['one more page', DocumentScan, { scannedPages: pages, sentImages: sent(['p1'], waybill) }, ['p1', 'p2']],
  [
    'another page in the place of one',
    DocumentScan,
    { scannedPages: pages, sentImages: sent(['p1', 'p0'], waybill) },
    ['p1', 'p2'],
  ],
  [
    'another kind of document',
    DocumentScan,
    { scannedPages: pages, sentImages: sent(['p1', 'p2'], { docType: 1 }) },
    ['p1', 'p2'],
  ],
  [
    'another comment',
    Picture,
    { attachedImages: [image('mine', 'a')], sentImages: sent(['a'], { comment: 'Dent' }) },
    ['a'],
  ],
  ['a new signature', Signature, { signatureImage: { image: 'S', uid: 'mine' } }, ['S']],
  ['a removed one', Signature, { signatureImage: { uid: 'mine' }, sentImages: sent(['S']) }, []],
  ['nothing without one', Signature, { signatureImage: { uid: 'mine' } }, undefined],
  [
    'nothing for that of another question',
    Signature,
    { signatureImage: { image: 'S', uid: 'x' } },
    undefined,
  ],
])('the office gets %s', (_, type, questionPath, images) => {
  const store = resetStore();
  setSlices(store, { questionPath });
  const take = () =>
    store.dispatch(takeImages(ActionType.Activity, { type, uid: 'mine', comment: undefined }));
  expect(take()?.images).toEqual(images);
  expect(take()).toBeUndefined();
});
