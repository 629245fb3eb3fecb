import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformKind } from '@/platform/device/platformKind';
import { listVoices, type SpeechEnd, speakText as speak, stopSpeaking } from '@/platform/sound/speech';

export const FINISHED = 'finished';
export const CANCELLED = 'cancelled';
export const STARTED = 'started';

/** `accent` is the id of a voice. */
export const androidVoices = {
  en: { language: 'en-US', accent: 'en-US-language' },
  nl: { language: 'nl-NL', accent: 'nl-nl-x-tfb-local' },
  ar: { language: 'ar', accent: 'ar-xa-x-arc-local' },
} as const;

export const iosVoices = {
  en: { language: 'en-US', accent: 'com.apple.voice.compact.en-US.Samantha' },
  nl: { language: 'nl-NL', accent: 'com.apple.ttsbundle.Xander-compact' },
  ar: { language: 'ar-SA', accent: 'com.apple.ttsbundle.Maged-compact' },
} as const;

/** Counts the calls: each ends the readings before it, also one that is still looking for its voice. */
let lastCall = 0;

/**
 * Reads a text aloud, with the English voice whatever the app's language. With `cancelSpeech` it only stops what is
 * being read. Rejects with a text.
 */
export async function speakText(text: string, cancelSpeech = false): Promise<SpeechEnd | undefined> {
  const call = ++lastCall;
  try {
    await stopSpeaking();
    if (cancelSpeech) return undefined;
    const voice = await findVoice();
    if (call !== lastCall) return CANCELLED;
    if (!voice) throw new Error('Invalid Voice');
    return await speak(text, { language: voice.language, voice: voice.id, pitch: 1, rate: 1 });
  } catch (error) {
    return Promise.reject(`TTS error: ${error}`);
  }
}

/** Finds an English voice. Its name differs in browsers, and on phones with another maker's engine. */
async function findVoice() {
  const { language, accent } = (platformKind() === 'ios' ? iosVoices : androidVoices).en;
  const voices = await listVoices();
  return (
    voices.find(({ id }) => id === accent) ??
    voices.find((voice) => voice.language === language) ??
    voices.find((voice) => /^eng?([-_]|$)/i.test(voice.language))
  );
}

/** For a dialog: `onSilence` is called when the text has been read or cannot be, but not when somebody stops it. */
export function readAloud(text: string, onSilence: () => void): void {
  speakText(text).then(
    (end) => end === FINISHED && onSilence(),
    (error: unknown) => {
      logFailure(error);
      onSilence();
    },
  );
}

export function stopReading(): void {
  speakText('', true).catch(logFailure);
}

function logFailure(error: unknown): void {
  logger.error(LogFeatures.MESSAGING, 'MessagesBlock | ReadOutLoud', error);
}
