import { expect, test, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { TextCache } from '@/core/textcache/TextCache';
import { getDocTypeNumber } from './getDocTypeNumber';

const storeWith = (...docTypes: { docTypeUniqueId: number; textId: number }[]) => ({
  getDocTypesAtWork: async () => docTypes,
});

test('a document type is found by its text in the loaded language only', async () => {
  TextCache.loadData(2, [{ textId: 5, text: 'Bild' }], [{ textId: 5, text: 'Picture' }]);
  const store = storeWith({ docTypeUniqueId: 71, textId: 4 }, { docTypeUniqueId: 72, textId: 5 });
  expect(await getDocTypeNumber('Bild', store)).toBe(72);
  expect(await getDocTypeNumber('Picture', store)).toBeUndefined();
});

test('a document type without a text makes the search fail with a log line', async () => {
  const logError = vi.spyOn(logger, 'error');
  expect(await getDocTypeNumber('Bild', storeWith({ docTypeUniqueId: 71, textId: 0 }))).toBe(-1);
  expect(logError).toHaveBeenCalledWith(
    'COMMUNICATION',
    'UTILITY | while getting document Type: ',
    expect.objectContaining({ message: "Can't retrieve texts with id = 0." }),
  );
});
