import { translationAr } from '@/translations/ar';
import { translationDe } from '@/translations/de';
import { translationEn } from '@/translations/en';
import { findEnglishTexts } from '@/translations/testing/englishTexts';
import { kitTexts, type TextTable } from '../../component-kit/locales/kitTexts';
import { driverDay } from '../../services/instructionsets/driverDay';

const tables: (TextTable | undefined)[] = [translationEn, translationDe, translationAr, kitTexts.de];

const literally = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

const patternOf = (text: string) =>
  text
    .trim()
    .split(/{{.*?}}/)
    .map(literally)
    .join('.*');

/** Matches a whole text of the app in English, German and Arabic, with any values in its placeholders. */
export function wordsFor(key: string, english: string): RegExp {
  const texts = [english, ...tables.flatMap((table) => table?.[key] ?? [])];
  return new RegExp(`^\\s*(${texts.map(patternOf).join('|')})\\s*$`, 'i');
}

/** English sentences that are different in German. */
const englishSentences = [...findEnglishTexts()]
  .filter(([key, english]) => english !== (translationDe as TextTable)[key])
  .map(([, english]) => english)
  .filter((english) => / .* /.test(english.replace(/{{.*?}}/g, '').trim()));
const anEnglishSentence = new RegExp(`^(${englishSentences.map(patternOf).join('|')})$`);

/** The texts that are still English on a screen in another language. */
export const englishIn = (texts: readonly string[]): string[] =>
  texts.filter((text) => anEnglishSentence.test(text.trim()));

const instructionSet = driverDay();

function companyTexts(language: string): string[] {
  const section = instructionSet.split(`<Language Code="${language}">`)[1]?.split('</Language>')[0] ?? '';
  return [...section.matchAll(/>([^<]*)<\/Text>/g)].map(([, text = '']) => text);
}

const [inEnglish, inGerman] = [companyTexts('en'), companyTexts('de')];

/** The same for a text of the company's workflows, which have no Arabic texts. */
export function companyWords(english: string, { exact = true } = {}): RegExp {
  const either = [english, inGerman[inEnglish.indexOf(english)] ?? english].map(literally).join('|');
  return exact ? new RegExp(`^\\s*(${either})\\s*$`) : new RegExp(either);
}
