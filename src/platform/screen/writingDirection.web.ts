const key = 'corvanta-right-to-left';

// As on a phone, the first start follows the language of the device, and the page keeps the direction that it
// started with.
const chosen = localStorage.getItem(key);
const startedRightToLeft = chosen ? chosen === 'yes' : /^ar\b/.test(navigator.language);
document.documentElement.dir = startedRightToLeft ? 'rtl' : 'ltr';

export function isRightToLeft(): boolean {
  return startedRightToLeft;
}

export async function setRightToLeft(flag: boolean): Promise<void> {
  localStorage.setItem(key, flag ? 'yes' : 'no');
}

/** A screen reader chooses its voice by it. */
export function announceLanguage(languageCode: string): void {
  document.documentElement.lang = languageCode;
}
