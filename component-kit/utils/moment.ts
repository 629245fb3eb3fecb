import moment from 'moment-timezone/moment-timezone.js';
import 'moment/locale/ar.js';
import 'moment/locale/bg.js';
import 'moment/locale/cs.js';
import 'moment/locale/da.js';
import 'moment/locale/de.js';
import 'moment/locale/es.js';
import 'moment/locale/et.js';
import 'moment/locale/fi.js';
import 'moment/locale/fr.js';
import 'moment/locale/hr.js';
import 'moment/locale/hu.js';
import 'moment/locale/it.js';
import 'moment/locale/lt.js';
import 'moment/locale/lv.js';
import 'moment/locale/nb.js';
import 'moment/locale/nl.js';
import 'moment/locale/pl.js';
import 'moment/locale/pt.js';
import 'moment/locale/ro.js';
import 'moment/locale/ru.js';
import 'moment/locale/sk.js';
import 'moment/locale/sl.js';
import 'moment/locale/sr.js';
import 'moment/locale/sv.js';
import 'moment/locale/tr.js';
import 'moment/locale/uk.js';

// Formatted dates also travel in reports, so digits and commas stay as the pattern writes them.
const asWritten = (text: string): string => text;
moment.updateLocale('ar', { preparse: asWritten, postformat: asWritten });

// Loading a locale also selects it; English is the start.
moment.locale('en');

/** With every language that the app knows; `getMoment` brings the time zones. No first screen should need it. */
export { moment };
