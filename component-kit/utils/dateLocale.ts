/** The languages that `moment` can write dates in. Choosing one must not load it: a start needs no dates. */
const dateLocales: readonly string[] =
  'ar bg cs da de en es et fi fr hr hu it lt lv nb nl pl pt ro ru sk sl sr sv tr uk'.split(' ');
const localeNames: Record<string, string> = { no: 'nb', nn: 'nb' };

let dateLocale = 'en';
let nextTextLocale: string | undefined;

/**
 * Sets the language of month and weekday names. With `nextTextOnly` it holds for the next formatted text
 * alone, so that one English date in a report leaves the driver's own language untouched.
 */
export function setDateLocale(languageCode: string, nextTextOnly = false): void {
  const locale = toLocale(languageCode);
  if (nextTextOnly) {
    nextTextLocale = locale;
  } else {
    dateLocale = locale;
    nextTextLocale = undefined;
  }
}

export function getDateLocale(): string {
  return dateLocale;
}

/** The locale for one formatted text; a language chosen for that text alone is used up by it. */
export function takeTextLocale(): string {
  const locale = nextTextLocale ?? dateLocale;
  nextTextLocale = undefined;
  return locale;
}

function toLocale(languageCode: string): string {
  const language = languageCode.toLowerCase().split(/[-_]/)[0] ?? '';
  const name = localeNames[language] ?? language;
  return dateLocales.includes(name) ? name : 'en';
}
