import type { Action } from 'questionpath';
import { TextCache } from '@/core/textcache/TextCache';

/** The text with this id, as the driver reads it. Undefined for an id of 0, which stands for no text. */
export const serverText = (textId = 0): string | undefined =>
  textId > 0 ? TextCache.getTextById(textId) : undefined;

/** The name of an action, also before the texts are loaded. */
export const actionName = ({ textId, englishName }: Partial<Pick<Action, 'textId' | 'englishName'>> = {}) =>
  serverText(textId) || englishName;
