import type { Page } from '@playwright/test';

/** Every text that the app keeps in one of the browser's stores: its saved state, or its files with the logs. */
export function readStoredTexts(page: Page, what: 'values' | 'files'): Promise<string> {
  return page.evaluate(async (name) => {
    const done = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const database = await done(indexedDB.open(name));
    const stores = [...database.objectStoreNames];
    const values = await Promise.all(
      stores.map((store) => done(database.transaction(store).objectStore(store).getAll())),
    );
    database.close();
    return values
      .flat()
      .filter((value) => typeof value === 'string')
      .join('\n');
  }, `corvanta-${what}`);
}
