import { useTranslate } from '../i18n/TranslateContext';
import type { ElementNames } from './elementNames';
import { elementNames } from './elementNames';

/** The names of a control. Only one without words, such as an icon to press, is read out by its identifier. */
export function controlNames(names: ElementNames, hasWords: boolean): ElementNames {
  if (hasWords) return elementNames(names);
  return { ...names, accessibilityLabel: names.accessibilityLabel ?? names.testID };
}

/** A spinner that was given no words is read out as "Loading...". */
export function useProgressName(names: ElementNames = {}): ElementNames {
  const t = useTranslate();
  const { testID, accessibilityLabel = t('selectVehicle.loadingText', 'Loading...') } = elementNames(names);
  return { testID, accessibilityLabel };
}
