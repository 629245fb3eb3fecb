import { act, screen } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { press, pressText } from '@/core/screens/testing/press';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { finishSpeaking, speech } from '@/platform/sound/speech.node';
import { ReadOutLoudOnNotification } from './ReadOutLoudDialog';
import { speakText } from './speakText';

const voice = (id: string, language: string) => ({ id, name: id, language });
const dutch = voice('nl-nl-x-tfb-local', 'nl-NL');
const isSpeaking = (text: string) => vi.waitFor(() => expect(speech.speaking).toBe(text));

beforeEach(() => {
  Object.assign(speech, { voices: [voice('british', 'en-GB')], spoken: [] });
});

it.each([
  ['its own', [dutch, voice('other', 'en-US'), voice('en-US-language', 'en-US')], 'en-US-language'],
  ['any other', [dutch, voice('british', 'en-GB')], 'british'],
])('reads with an English voice: %s', async (_, voices, chosen) => {
  speech.voices = voices;
  const reading = speakText('Goedemorgen');
  await isSpeaking('Goedemorgen');
  finishSpeaking();
  expect([await reading, speech.options?.voice]).toEqual(['finished', chosen]);
});

it('says nothing without an English voice, or when it is stopped before it has begun', async () => {
  const reading = speakText('Too late');
  expect([await speakText('', true), await reading]).toEqual([undefined, 'cancelled']);
  speech.voices = [dutch];
  await expect(speakText('Hello')).rejects.toBe('TTS error: Error: Invalid Voice');
  expect(speech.spoken).toEqual([]);
});

it("reads a notification's message once the app has loaded, and stays usable when the device fails", async () => {
  const store = resetStore({
    messagingReducer: { isReadOutLoud: true, pushNotificationMessage: { message: { txt: 'Call me' } } },
    questionPath: { loadingState: questionPathLoadingStates.loading },
  });
  renderInApp(store, <ReadOutLoudOnNotification />);
  expect(screen.queryByText('Call me')).toBeNull();

  act(() => setSlices(store, { questionPath: { loadingState: questionPathLoadingStates.loadingFailed } }));
  await isSpeaking('Call me');
  screen.getByText('Playing..');
  await act(async () => finishSpeaking(new Error('The engine is gone')));
  expect(screen.queryByText('Playing..')).toBeNull();

  await press('readAloudButton');
  await isSpeaking('Call me');
  await pressText('Close');
  expect([speech.speaking, store.getState().messagingReducer.isReadOutLoud]).toEqual([undefined, false]);
  expect(screen.queryByText('Call me')).toBeNull();
});
