import type { EntryDataVisitor } from './EntryDataVisitor';

/** The operations of `EntryDataVisitor`, each with "Async" behind its name and resolving when the visit is done. */
export type EntryDataVisitorAsync = {
  [Visit in keyof EntryDataVisitor as `${Visit}Async`]: (
    ...of: Parameters<EntryDataVisitor[Visit]>
  ) => Promise<void>;
};
