const key = 'corvanta-right-to-left';

// As on a phone, the first start uses the language of the device, and the direction changes only with a restart.
const chosen = localStorage.getItem(key);
const startedRightToLeft = chosen ? chosen === 'yes' : /^ar\b/.test(navigator.language);
document.documentElement.dir = startedRightToLeft ? 'rtl' : 'ltr';

export function isRightToLeft(): boolean {
  return startedRightToLeft;
}

export async function setRightToLeft(flag: boolean): Promise<void> {
  localStorage.setItem(key, flag ? 'yes' : 'no');
}

/** The screen reader chooses its voice by this attribute. */
export function announceLanguage(languageCode: string): void {
  document.documentElement.lang = languageCode;
}
