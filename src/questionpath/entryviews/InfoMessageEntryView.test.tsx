import { cleanup, screen, waitFor } from '@testing-library/react';
import {
  BufferReference,
  BufferType,
  FontStyleType,
  type FormattedTextData,
  InfoMessageEntry,
  InfoMessageType,
  TextPart,
  VisualizationType,
} from 'questionpath';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { TextCache } from '@/core/textcache/TextCache';
import { questionPathCreators } from '../actions/questionPathCreators';
import { InfoMessageEntryView } from './InfoMessageEntryView';

const { Bold, Regular, Underline } = FontStyleType;
let store: AppStore;
const onAnswer = vi.fn();

beforeEach(() => {
  store = resetStore();
  onAnswer.mockReset();
  const texts = ['Check the seal', 'Number: ', 'Ask the office'];
  TextCache.loadData(
    1,
    texts.map((text, index) => ({ textId: index + 1, text })),
    [],
  );
});
afterEach(cleanup);

const part = (textId: number, style: FontStyleType, buffer?: BufferReference) =>
  new TextPart(textId, textId, buffer, style, false);

async function show(fields: Partial<InfoMessageEntry>) {
  const question = Object.assign(new InfoMessageEntry(1), fields);
  renderInApp(store, <InfoMessageEntryView question={question} onAnswer={onAnswer} />);
  await waitFor(() => expect(onAnswer).toHaveBeenCalledOnce());
  expect(onAnswer.mock.calls[0]).toHaveLength(1);
  const { titleParts, bodyParts } = onAnswer.mock.lastCall![0] as FormattedTextData;
  return [titleParts, bodyParts].map((parts) => parts.map(({ text }) => text).join(''));
}

it('shows the message with the values of the buffers and answers with what it said', async () => {
  const seal = new BufferReference(4, BufferType.String);
  store.dispatch(questionPathCreators.setBuffer(BufferType.String, 4, 'S-17'));
  const answer = await show({
    type: InfoMessageType.Warning,
    visualization: VisualizationType.TitleAndPopup,
    titleParts: [part(1, Bold)],
    bodyParts: [part(3, Underline), part(2, Regular, seal)],
  });
  expect(screen.getByRole('alert').textContent).toContain('Check the seal');
  expect(screen.getByText('Number: S-17')).toBeTruthy();
  expect(getComputedStyle(screen.getByText('Ask the office')).textDecorationLine).toBe('underline');
  expect(answer).toEqual(['Warning - Check the seal', 'Number: Ask the office']);
});

it('records only what is to be recorded, and says at least how severe it is', async () => {
  const answer = await show({
    type: InfoMessageType.Critical,
    visualization: VisualizationType.Popup,
    bodyParts: [part(3, Regular)],
  });
  expect(answer).toEqual(['', 'Ask the office']);
  expect(screen.getByRole('alert').textContent).toContain('Critical');
});
