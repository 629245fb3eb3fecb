import type { TextTable } from 'component-kit/locales/kitTexts';

export const translationLv: TextTable = {};
