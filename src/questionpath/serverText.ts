import type { Action } from 'questionpath';
import { TextCache } from '@/core/textcache/TextCache';

/**
 * The text with this id in the driver's language, or in English as long as the company has not translated it. Undefined
 * for an id of 0, which stands for no text.
 */
export function serverText(textId: number | undefined): string | undefined {
  if (textId === undefined || textId <= 0) return undefined;
  return TextCache.getTextById(textId) || TextCache.getEnglishTextById(textId);
}

/** The name of an action in the driver's language, or in English when the instruction set has no other. */
export const actionName = ({ textId, englishName }: Partial<Pick<Action, 'textId' | 'englishName'>> = {}) =>
  serverText(textId) || englishName;
