import { type Entry, type EntryVisitor, IdleEntryVisitor } from 'questionpath';

/** The kinds of entries by the names of their visits. */
export type EntryKind = keyof EntryVisitor extends `visit${infer Kind}` ? Kind : never;

/** Handles all kinds of entries in `visitEntry`. A subclass overrides the visits of the exceptions. */
export abstract class AlikeEntryVisitor extends IdleEntryVisitor {
  abstract visitEntry(entry: Entry, kind: EntryKind): void;
}

for (const name of Object.getOwnPropertyNames(IdleEntryVisitor.prototype)) {
  if (!name.startsWith('visit')) continue;
  const kind = name.slice('visit'.length) as EntryKind;
  Object.defineProperty(AlikeEntryVisitor.prototype, name, {
    value(this: AlikeEntryVisitor, entry: Entry) {
      this.visitEntry(entry, kind);
    },
  });
}
