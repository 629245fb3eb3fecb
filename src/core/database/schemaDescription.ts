import type { SqlParameter } from '../../platform/sql';

/** A statement alone, or with its parameters. */
export type SqlStatement = string | readonly [sql: string, parameters?: readonly SqlParameter[]];

/** How a database of this build looks, and how an older one becomes like it. */
export interface SchemaDescription {
  version: number;
  upgrades: {
    /** Creates the whole schema in an empty database. */
    to_latest_version: readonly SqlStatement[];
    /** Bring the version before to this one. A version without changes needs its list too, an empty one. */
    [toVersion: `to_v${number}`]: readonly SqlStatement[];
  };
}
