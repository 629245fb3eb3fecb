let current = false;
let next = false;

/** For tests: restarts the app with the direction that was chosen last. */
export function restartLayout(): void {
  current = next;
}

export const isRightToLeft = (): boolean => current;

export async function setRightToLeft(flag: boolean): Promise<void> {
  next = flag;
}

export function announceLanguage(_languageCode: string): void {}
