import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformOf } from '@/core/store/driverPlatform';
import { i18n } from './i18n';

type Lookup = (key: string, defaultText: string) => string;
type TextList = 'setting.userSetting' | 'setting.systemInfo' | 'setting.themeModes';

export interface LanguageOption {
  key: string;
  label: string;
}

/** The positions of the entries that drivers of the fleet platform can choose from. */
const fleetPositions = [0, 1, 2, 5, 6, 8, 15];

/** A numbered list from the texts of the language in use, up to its first empty entry. */
export function getFromLangJson(
  t: Lookup,
  list: 'setting.languageOptions',
  generation?: string,
): LanguageOption[];
export function getFromLangJson(t: Lookup, list: TextList, generation?: string): string[];
export function getFromLangJson(t: Lookup, list: string, generation = 'v1'): (LanguageOption | string)[] {
  const entries: (LanguageOption | string)[] =
    list === 'setting.languageOptions' ? languageOptions(t) : texts(t, list);
  return platformOf(generation) === 'fleet'
    ? entries.filter((_, position) => fleetPositions.includes(position))
    : entries;
}

/** The label of the language in use. */
export function getActiveLanguage(options: readonly LanguageOption[]): string | undefined {
  const label = options.find(({ key }) => key === i18n.language)?.label;
  if (!label)
    logger.info(LogFeatures.EXCEPTION, 'UserSetting | ', `the list has no entry for ${i18n.language}`);
  return label;
}

function texts(t: Lookup, list: string): string[] {
  const found: string[] = [];
  for (let text = t(`${list}.0`, ''); text; text = t(`${list}.${found.length}`, '')) found.push(text);
  return found;
}

function languageOptions(t: Lookup): LanguageOption[] {
  const options: LanguageOption[] = [];
  for (;;) {
    const entry = `setting.languageOptions.${options.length}`;
    const key = t(`${entry}.key`, '');
    if (!key) return options;
    options.push({ key, label: t(`${entry}.label`, '') });
  }
}
