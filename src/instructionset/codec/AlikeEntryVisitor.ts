import { type Entry, IdleEntryVisitor } from 'questionpath';

/** Treats every kind of entry alike; the base of visitors with few exceptions. */
export abstract class AlikeEntryVisitor extends IdleEntryVisitor {
  abstract visitEntry(entry: Entry): void;
}

for (const name of Object.getOwnPropertyNames(IdleEntryVisitor.prototype)) {
  if (!name.startsWith('visit')) continue;
  Object.defineProperty(AlikeEntryVisitor.prototype, name, {
    value(this: AlikeEntryVisitor, entry: Entry) {
      this.visitEntry(entry);
    },
  });
}
