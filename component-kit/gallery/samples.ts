/**
 * Supplies the gallery with its sample content: a small landscape as a data address, and texts in
 * three languages. The language is read once from the page address while the module loads, and the
 * lookup function uses it for every text, so another language needs a new page load.
 */
const drawing =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 90"><rect width="120" height="90" fill="#9cc3e0"/>' +
  '<path d="M0 90V60l40-25 30 20 20-12 30 22v25z" fill="#4d7d4f"/><circle cx="92" cy="22" r="10" fill="#ffe08a"/></svg>';

/** Stands in for the photos that drivers take. */
export const picture = `data:image/svg+xml,${encodeURIComponent(drawing)}`;

/**
 * A new language needs a text in every sample, which the type check enforces, and also its own
 * comparison where the language is chosen below.
 */
export type Language = 'en' | 'de' | 'ar';

/** The texts in the gallery: short words, long words, and a right-to-left language. */
const samples = {
  save: { en: 'Save', de: 'Speichern', ar: 'حفظ' },
  cancel: { en: 'Cancel', de: 'Abbrechen', ar: 'إلغاء' },
  remove: { en: 'Delete all', de: 'Alles unwiderruflich löschen', ar: 'حذف الكل' },
  start: {
    en: 'Start driving now',
    de: 'Lenkzeitunterbrechung jetzt beenden',
    ar: 'ابدأ القيادة الآن',
  },
  activity: { en: 'Loading', de: 'Beladung', ar: 'تحميل' },
  activities: { en: 'Activities', de: 'Aktivitäten', ar: 'الأنشطة' },
  registrations: { en: 'Registrations', de: 'Registrierungen', ar: 'التسجيلات' },
  messages: { en: 'Messages', de: 'Nachrichten', ar: 'الرسائل' },
  schedule: { en: 'Schedule', de: 'Tourenplanung', ar: 'الجدول' },
  driver: { en: 'Anna Verhoeven', de: 'Annegret Müller-Lüdenscheidt', ar: 'أحمد المنصوري' },
  vehicle: { en: 'Truck 1-ABC-234', de: 'Sattelzugmaschine 1-ABC-234', ar: 'شاحنة 1-ABC-234' },
  place: {
    en: 'Warehouse 4, Noorderlaan 147, Antwerp',
    de: 'Warenannahme Halle 4, Hafenstraße 147, Bremerhaven-Überseehafen',
    ar: 'المستودع 4، شارع الميناء 147، أنتويرب',
  },
  short: { en: 'Two pallets are missing.', de: 'Zwei Paletten fehlen.', ar: 'ينقص لوحان.' },
  long: {
    en: 'The gate opens at six. Report at the office first, then drive to dock 12 and wait for the green light.',
    de: 'Das Tor öffnet um sechs Uhr. Bitte zuerst im Büro melden, dann zu Laderampe 12 fahren und auf das grüne Licht warten.',
    ar: 'تفتح البوابة في السادسة. راجع المكتب أولاً، ثم توجه إلى الرصيف 12 وانتظر الضوء الأخضر.',
  },
  duration: { en: '2 h 15 min', de: '2 Std. 15 Min.', ar: '2 س 15 د' },
  done: { en: 'Done', de: 'Abgeschlossen', ar: 'تم' },
  details: { en: 'Show details', de: 'Einzelheiten anzeigen', ar: 'عرض التفاصيل' },
  search: { en: 'Search', de: 'Suchen', ar: 'بحث' },
  code: { en: 'Vehicle code', de: 'Fahrzeugkennung', ar: 'رمز المركبة' },
  wrong: {
    en: 'This code is not known.',
    de: 'Diese Fahrzeugkennung ist nicht bekannt.',
    ar: 'هذا الرمز غير معروف.',
  },
} satisfies Record<string, Record<Language, string>>;

/**
 * Null when the address has no lang parameter.
 */
const wanted = new URLSearchParams(location.search).get('lang');

/**
 * Anything but the two listed values becomes English: ?lang=de gives 'de', while ?lang=fr or no
 * parameter gives 'en'. The comparisons also narrow the text to the Language type, so no cast is
 * needed.
 */
export const language: Language = wanted === 'de' || wanted === 'ar' ? wanted : 'en';

/**
 * Accepts only the names of samples, so a misspelt one fails the type check. With ?lang=de,
 * say('save') returns 'Speichern'.
 */
export const say = (name: keyof typeof samples): string => samples[name][language];
