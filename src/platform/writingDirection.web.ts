const key = 'corvanta-right-to-left';

// As on a phone, the page keeps the direction that it started with.
const startedRightToLeft = localStorage.getItem(key) === 'yes';
document.documentElement.dir = startedRightToLeft ? 'rtl' : 'ltr';

export function isRightToLeft(): boolean {
  return startedRightToLeft;
}

export async function setRightToLeft(flag: boolean): Promise<void> {
  localStorage.setItem(key, flag ? 'yes' : 'no');
}
