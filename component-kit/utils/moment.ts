import { language as ar } from 'moment/locale/ar.js';
import { language as bg } from 'moment/locale/bg.js';
import { language as cs } from 'moment/locale/cs.js';
import { language as da } from 'moment/locale/da.js';
import { language as de } from 'moment/locale/de.js';
import { language as es } from 'moment/locale/es.js';
import { language as et } from 'moment/locale/et.js';
import { language as fi } from 'moment/locale/fi.js';
import { language as fr } from 'moment/locale/fr.js';
import { language as hr } from 'moment/locale/hr.js';
import { language as hu } from 'moment/locale/hu.js';
import { language as it } from 'moment/locale/it.js';
import { language as lt } from 'moment/locale/lt.js';
import { language as lv } from 'moment/locale/lv.js';
import { language as nb } from 'moment/locale/nb.js';
import { language as nl } from 'moment/locale/nl.js';
import { language as pl } from 'moment/locale/pl.js';
import { language as pt } from 'moment/locale/pt.js';
import { language as ro } from 'moment/locale/ro.js';
import { language as ru } from 'moment/locale/ru.js';
import { language as sk } from 'moment/locale/sk.js';
import { language as sl } from 'moment/locale/sl.js';
import { language as sr } from 'moment/locale/sr.js';
import { language as sv } from 'moment/locale/sv.js';
import { language as tr } from 'moment/locale/tr.js';
import { language as uk } from 'moment/locale/uk.js';
import moment from 'moment-timezone/moment-timezone.js';

/**
 * The app's languages besides English. Their files export nothing, but through these names the bundler runs each file
 * only at its first use. The start of the app needs no more than one.
 */
const languages: Readonly<Record<string, () => unknown>> = {
  ar: () => ar,
  bg: () => bg,
  cs: () => cs,
  da: () => da,
  de: () => de,
  es: () => es,
  et: () => et,
  fi: () => fi,
  fr: () => fr,
  hr: () => hr,
  hu: () => hu,
  it: () => it,
  lt: () => lt,
  lv: () => lv,
  nb: () => nb,
  nl: () => nl,
  pl: () => pl,
  pt: () => pt,
  ro: () => ro,
  ru: () => ru,
  sk: () => sk,
  sl: () => sl,
  sr: () => sr,
  sv: () => sv,
  tr: () => tr,
  uk: () => uk,
};
const loaded = new Set<string>();

// Formatted dates are also used in reports, so digits and commas stay as they are.
const asWritten = (text: string): string => text;

/** Adds the language to `moment`, and returns its name. */
export function provideLocale(name: string): string {
  const load = languages[name];
  if (!load || loaded.has(name)) return name;
  loaded.add(name);
  load();
  if (name === 'ar') moment.updateLocale('ar', { preparse: asWritten, postformat: asWritten });
  // Loading a language also selects it, so English is selected again.
  moment.locale('en');
  return name;
}

/** The time zones come with `getMoment`, which no first screen should need. */
export { moment };
