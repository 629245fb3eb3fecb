import type { SpeechOptions, Voice } from './speech';

export function speakText(text: string, options: SpeechOptions = {}): Promise<void> {
  const voices = speechSynthesis.getVoices();
  // Without a voice a browser would never report the end.
  if (voices.length === 0) return Promise.resolve();
  return new Promise((resolve) => {
    const speech = new SpeechSynthesisUtterance(text);
    const { language, voice, pitch = 1, rate = 1 } = options;
    if (language) speech.lang = language;
    speech.voice = voices.find(({ voiceURI }) => voiceURI === voice) ?? null;
    speech.pitch = pitch;
    speech.rate = rate;
    speech.onend = () => resolve();
    speech.onerror = () => resolve();
    speechSynthesis.speak(speech);
  });
}

export async function stopSpeaking(): Promise<void> {
  speechSynthesis.cancel();
}

export async function listVoices(): Promise<Voice[]> {
  return speechSynthesis
    .getVoices()
    .map(({ voiceURI: id, name, lang: language }) => ({ id, name, language }));
}
