import type { Page } from '@playwright/test';

/** Simulates a voice, which a test browser does not have. It never finishes. Returns the texts that it was given. */
export async function playVoice(page: Page): Promise<string[]> {
  const spoken: string[] = [];
  await page.exposeFunction('noteSpoken', (text: string) => spoken.push(text));
  await page.addInitScript(`
    window.SpeechSynthesisUtterance = class { constructor(text) { this.text = text; } };
    let current;
    Object.assign(speechSynthesis, {
      getVoices: () => [{ voiceURI: 'played', name: 'Played', lang: 'en-US' }],
      speak(utterance) { current = utterance; noteSpoken(utterance.text); },
      cancel() { current?.onerror({ error: 'interrupted' }); current = undefined; },
    });`);
  return spoken;
}
