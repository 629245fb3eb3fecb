import { expect, test, vi } from 'vitest';
import { ServerTextCache, TextCache } from './TextCache';

test('texts are found by number in the language that was loaded, and nowhere else', () => {
  expect(TextCache.getTextById(5)).toBeUndefined();

  TextCache.appendData({ textId: 9, text: 'Tanken' }, { textId: 9, text: 'Refuel' });
  expect([TextCache.getTextById(9), TextCache.getEnglishTextById(9)]).toEqual(['Tanken', 'Refuel']);
  expect(TextCache.languageId).toBeUndefined();

  const dutch = [
    { textId: 5, text: 'Laad' },
    { textId: 5, text: 'Laden' },
  ];
  TextCache.loadData(3, dutch, [{ textId: 6, text: 'Unload' }]);
  expect([5, 6, 9].map((id) => TextCache.getTextById(id))).toEqual(['Laden', undefined, undefined]);
  expect([5, 6, 9].map((id) => TextCache.getEnglishTextById(id))).toEqual([undefined, 'Unload', undefined]);
});

test('who shows texts hears of another language, but not of the first texts or of newer ones', () => {
  const cache = new ServerTextCache();
  const listener = vi.fn();
  cache.languageListeners.add(listener);
  cache.loadData(3, [], []);
  cache.loadData(3, [], []);
  expect(listener).not.toHaveBeenCalled();
  cache.loadData(1, [], []);
  expect(listener).toHaveBeenCalledOnce();
});

test('the text number 0 is refused', () => {
  expect(() => TextCache.getTextById(0)).toThrow("Can't retrieve texts with id = 0.");
  expect(() => TextCache.getEnglishTextById(0)).toThrow("Can't retrieve texts with id = 0.");
});
