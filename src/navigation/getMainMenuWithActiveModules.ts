import type { Config } from '../core/configuration/state/ConfigState';
import type { MainMenuItem } from './MainMenuItem';
import { mainMenu } from './mainMenu';
import { PageNamesMappedToConfig } from './PageNamesMappedToConfig';

/** The entries that the settings of the linked vehicle switch on. */
export function getMainMenuWithActiveModules(atWork: Partial<Config['atWork']>): MainMenuItem[] {
  const options: Readonly<Record<string, unknown>> = atWork;
  return mainMenu.filter(({ label }) => {
    const option = options[PageNamesMappedToConfig[label] ?? ''];
    return Boolean(option) && option !== 'NotAvailable';
  });
}
