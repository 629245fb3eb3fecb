import type { SpeechEnd, SpeechOptions, Voice } from './speech';

/** For tests: the voices of the device, the texts that were read aloud, and the current text with its options. */
export const speech: { voices: Voice[]; spoken: string[]; speaking?: string; options?: SpeechOptions } = {
  voices: [{ id: 'test', name: 'Test', language: 'en-GB' }],
  spoken: [],
};

let end: ((outcome: SpeechEnd | Error) => void) | undefined;

/** For tests: the text has been read to its end, or the reading has ended in another way. */
export function finishSpeaking(outcome: SpeechEnd | Error = 'finished'): void {
  speech.speaking = undefined;
  end?.(outcome);
  end = undefined;
}

export function speakText(text: string, options?: SpeechOptions): Promise<SpeechEnd> {
  finishSpeaking();
  speech.spoken.push(text);
  Object.assign(speech, { speaking: text, options });
  return new Promise((resolve, reject) => {
    end = (outcome) => (outcome instanceof Error ? reject(outcome) : resolve(outcome));
  });
}

export async function stopSpeaking(): Promise<void> {
  finishSpeaking('cancelled');
}

export const listVoices = async (): Promise<Voice[]> => speech.voices;
