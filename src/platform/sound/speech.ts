import { getAvailableVoicesAsync, speak, stop } from 'expo-speech';

export interface SpeechOptions {
  /** For example "en-GB". */
  language?: string;
  /** The `id` of a voice. */
  voice?: string;
  /** 1 is normal. */
  pitch?: number;
  rate?: number;
}

export interface Voice {
  id: string;
  name: string;
  language: string;
}

export type SpeechEnd = 'finished' | 'cancelled';

/** Reads the text aloud. Resolves when it has ended or was stopped. Rejects when the device cannot read it. */
export function speakText(text: string, options: SpeechOptions = {}): Promise<SpeechEnd> {
  return new Promise((resolve, reject) => {
    speak(text, {
      ...options,
      onDone: () => resolve('finished'),
      onStopped: () => resolve('cancelled'),
      onError: reject,
    });
  });
}

export async function stopSpeaking(): Promise<void> {
  await stop();
}

export async function listVoices(): Promise<Voice[]> {
  return (await getAvailableVoicesAsync()).map(({ identifier: id, name, language }) => ({
    id,
    name,
    language,
  }));
}
