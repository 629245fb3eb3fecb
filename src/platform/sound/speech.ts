import { getAvailableVoicesAsync, speak, stop } from 'expo-speech';

export interface SpeechOptions {
  /** Such as "en-GB". */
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

/** Reads the text out. Resolves when it was read to its end, was stopped or could not be read. */
export function speakText(text: string, options: SpeechOptions = {}): Promise<void> {
  return new Promise((resolve) => {
    const end = () => resolve();
    speak(text, { ...options, onDone: end, onStopped: end, onError: end });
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
