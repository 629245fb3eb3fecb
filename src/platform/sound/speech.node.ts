import type { SpeechOptions, Voice } from './speech';

/** For tests: the texts that were read out, and the one that is being read. */
export const speech: { spoken: string[]; speaking?: string } = { spoken: [] };

let end: (() => void) | undefined;

/** For tests: the text has been read to its end. */
export function finishSpeaking(): void {
  speech.speaking = undefined;
  end?.();
  end = undefined;
}

export function speakText(text: string, _options?: SpeechOptions): Promise<void> {
  finishSpeaking();
  speech.spoken.push(text);
  speech.speaking = text;
  return new Promise((resolve) => {
    end = resolve;
  });
}

export async function stopSpeaking(): Promise<void> {
  finishSpeaking();
}

export const listVoices = async (): Promise<Voice[]> => [{ id: 'test', name: 'Test', language: 'en-GB' }];
