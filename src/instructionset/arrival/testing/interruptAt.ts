/*
 * Wraps the store's database object so that the statements of one transaction are counted and the
 * text of one is swapped for what a callback returns. The counter is shared with transactions
 * opened inside the watched one, so numbering runs on through them.
 */
import type { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import type { Database } from '@/platform/storage/sql';

/** Calls `interrupt` in place of a statement of the next transaction. Returns the number of statements so far. */
export function interruptAt(
  store: QuestionPathDAL,
  statement: number,
  interrupt: () => string,
): () => number {
  const helper = store.db.dbHelper!;
  const original = helper.db!;
  let count = 0;
  const watch = (database: Database): Database => ({
    transaction: (work) =>
      database.transaction((sql) =>
        work({
          executeSql(text, ...others) {
            count += 1;
            // Counting starts at 1: with `statement` 3, the third call gets the callback's text
            // with its own parameters, and 0 replaces nothing.
            sql.executeSql(count === statement ? interrupt() : text, ...others);
          },
        }),
      ),
    inTransaction: (work) => database.inTransaction((inner) => work(watch(inner))),
    close: () => database.close(),
  });
  helper.db = {
    ...original,
    inTransaction(work) {
      // Put back before the work starts, so transactions begun later on the helper run unwatched.
      helper.db = original;
      return original.inTransaction((inner) => work(watch(inner)));
    },
  };
  return () => count;
}
