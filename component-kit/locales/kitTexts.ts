import { de } from './de';
import { en } from './en';
import { es } from './es';
import { fr } from './fr';
import { it } from './it';
import { nl } from './nl';

/** Texts by translation key. The dots in a key have no meaning. */
export type TextTable = Record<string, string>;

/** Getters, so that each table is only created when it is needed. */
export const kitTexts: Readonly<Record<string, Readonly<TextTable>>> = {
  get de() {
    return de;
  },
  get en() {
    return en;
  },
  get nl() {
    return nl;
  },
  get es() {
    return es;
  },
  get fr() {
    return fr;
  },
  get it() {
    return it;
  },
};
