import { ShowTableContentsEntry } from 'questionpath';

/** Texts that instruction sets, answers and reports have in common. */
export const GlobalConstants = {
  EmptyString: '',
  NewLine: '\n',
  /** As some instruction sets write it. */
  NewLineEscaped: '\\n',
  /** Stands in reports for an item that was picked from a table. */
  StcEntryValue: ShowTableContentsEntry.PlyxEntryValue,
} as const;
