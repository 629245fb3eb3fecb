import type { Action } from 'questionpath';
import { TextCache } from '@/core/textcache/TextCache';

/**
 * The instruction set's text of that id in the driver's language, or in English as long as the company has not
 * translated it. An id of 0 stands for no text.
 */
export function serverText(textId: number | undefined): string | undefined {
  if (textId === undefined || textId <= 0) return undefined;
  return TextCache.getTextById(textId) || TextCache.getEnglishTextById(textId);
}

/** What the driver calls an action; in English when the instruction set does not have it in his language. */
export const actionName = ({ textId, englishName }: Partial<Pick<Action, 'textId' | 'englishName'>> = {}) =>
  serverText(textId) || englishName;
