import type { TextProvider } from 'questionpath';
import { TextCache } from '@/core/textcache/TextCache';

/** The texts of the instruction set. An id of 0 is refused. */
export class TextProviderImpl implements TextProvider {
  async getTextByIdAsync(textId: number): Promise<string | undefined> {
    return TextCache.getTextById(textId);
  }

  async getEnglishTextByIdAsync(textId: number): Promise<string | undefined> {
    return TextCache.getEnglishTextById(textId);
  }
}
