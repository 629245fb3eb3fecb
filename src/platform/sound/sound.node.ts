/** For tests: the current sound, and how often a sound was started. */
export const sound: { playing?: 'once' | 'repeating'; starts: number } = { starts: 0 };

export async function playSound(isRepeating: boolean): Promise<void> {
  sound.playing = isRepeating ? 'repeating' : 'once';
  sound.starts += 1;
}

export function stopSound(): void {
  sound.playing = undefined;
}
