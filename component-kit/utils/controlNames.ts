import { useTranslate } from '../i18n/TranslateContext';
import type { ElementNames } from './elementNames';
import { elementNames } from './elementNames';

/** The names of a control. Only a control without text, such as an icon, is read aloud by its identifier. */
export function controlNames(names: ElementNames, hasWords: boolean): ElementNames {
  if (hasWords) return elementNames(names);
  return { ...names, accessibilityLabel: names.accessibilityLabel ?? names.testID };
}

/** The names of a spinner, which is read aloud as "Loading..." unless it has a name. */
export function useProgressName(names: ElementNames = {}): ElementNames {
  const t = useTranslate();
  const { testID, accessibilityLabel = t('selectVehicle.loadingText', 'Loading...') } = elementNames(names);
  return { testID, accessibilityLabel };
}
