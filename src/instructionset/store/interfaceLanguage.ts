import { defaultLanguage } from '../../core/startup/defaultLanguage';
import { boundStore } from '../../core/store/boundStore';

/** The language in which the driver reads the app. */
export function interfaceLanguage(): string {
  return boundStore()?.getState().language.language || defaultLanguage;
}
