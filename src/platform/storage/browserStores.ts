import { claimStorage } from './claimStorage';

/** Object stores in an IndexedDB database, which is opened at the first use. */
export function browserStores<Name extends string>(databaseName: string, names: readonly Name[]) {
  let opened: Promise<IDBDatabase> | undefined;

  function open(): Promise<IDBDatabase> {
    return new Promise((resolve, reject) => {
      const request = indexedDB.open(databaseName, 1);
      request.onupgradeneeded = () => {
        for (const name of names) request.result.createObjectStore(name);
      };
      request.onerror = () => reject(request.error);
      request.onsuccess = () => {
        request.result.onclose = () => {
          opened = undefined;
        };
        resolve(request.result);
      };
    });
  }

  /** Runs `work` in a transaction. Resolves to the result of the returned request once the transaction is complete. */
  return async function inTransaction<Result>(
    mode: IDBTransactionMode,
    work: (stores: Record<Name, IDBObjectStore>) => IDBRequest<Result>,
  ): Promise<Result> {
    opened ??= Promise.all([open(), claimStorage()]).then(([database]) => database);
    const database = await opened.catch((error) => {
      opened = undefined;
      throw error;
    });
    return new Promise((resolve, reject) => {
      const transaction = database.transaction(names, mode);
      const stores = Object.fromEntries(names.map((name) => [name, transaction.objectStore(name)]));
      const request = work(stores as Record<Name, IDBObjectStore>);
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () =>
        reject(transaction.error ?? new Error(`${databaseName} gave up a transaction`));
    });
  };
}
