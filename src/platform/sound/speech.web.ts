import type { SpeechEnd, SpeechOptions, Voice } from './speech';

export function speakText(text: string, options: SpeechOptions = {}): Promise<SpeechEnd> {
  const voices = speechSynthesis.getVoices();
  // Without a voice, a browser never reports the end.
  if (voices.length === 0) return Promise.reject(new Error('The browser has no voice'));
  return new Promise((resolve, reject) => {
    const speech = new SpeechSynthesisUtterance(text);
    const { language, voice, pitch = 1, rate = 1 } = options;
    if (language) speech.lang = language;
    speech.voice = voices.find(({ voiceURI }) => voiceURI === voice) ?? null;
    speech.pitch = pitch;
    speech.rate = rate;
    speech.onend = () => resolve('finished');
    speech.onerror = ({ error }) =>
      error === 'canceled' || error === 'interrupted' ? resolve('cancelled') : reject(new Error(error));
    speechSynthesis.speak(speech);
  });
}

export async function stopSpeaking(): Promise<void> {
  speechSynthesis.cancel();
}

/** Milliseconds. A browser loads its voices at the first request, and does not report when there are none. */
const longestWaitForVoices = 1500;

export async function listVoices(): Promise<Voice[]> {
  if (speechSynthesis.getVoices().length === 0) {
    await new Promise((resolve) => {
      speechSynthesis.addEventListener('voiceschanged', resolve, { once: true });
      setTimeout(resolve, longestWaitForVoices);
    });
  }
  return speechSynthesis
    .getVoices()
    .map(({ voiceURI: id, name, lang: language }) => ({ id, name, language }));
}
