import { de } from './de';
import { en } from './en';
import { es } from './es';
import { fr } from './fr';
import { it } from './it';
import { nl } from './nl';

/** Texts by translation key. The keys are flat: their dots separate nothing. */
export type TextTable = Record<string, string>;

export const kitTexts: Readonly<Record<string, Readonly<TextTable>>> = { de, en, nl, es, fr, it };
