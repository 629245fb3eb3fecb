import type { EntryVisitor } from './EntryVisitor';

/** The operations of `EntryVisitor`, each with "Async" behind its name and resolving when the visit is done. */
export type EntryVisitorAsync = {
  [Visit in keyof EntryVisitor as `${Visit}Async`]: (...of: Parameters<EntryVisitor[Visit]>) => Promise<void>;
};
