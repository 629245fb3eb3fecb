/*
 * Translates entries to rows of `IS_Entry` and back. The columns that all entries share are
 * handled here, and a visitor deals with those that depend on the kind of entry. Both directions
 * therefore end with `accept`, after the shared values are in place.
 */
import { type Entry, EntryFactory, type InstructionType } from 'questionpath';
import { EntryColumnUpdater } from '@/instructionset/codec/EntryColumnUpdater';
import { ReadEntryRowVisitor } from '@/instructionset/codec/ReadEntryRowVisitor';
import type { SqlParameter, SqlRow } from '@/platform/storage/sql';
import type { RowFormat } from './RowFormat';

/**
 * Placeholders for the six columns from `AutoSelect` to `ShowOnProduct`, which are positions 3 to
 * 8 of the row.
 */
const noFlags: readonly SqlParameter[] = Array(6).fill(0);

export const entryRows: RowFormat<Entry> = {
  table: 'IS_Entry',
  columns: [
    'EntryId',
    'InstructionType',
    'TextId',
    'AutoSelect',
    'CanBeEmpty',
    'ShowOnTrip',
    'ShowOnPlace',
    'ShowOnJob',
    'ShowOnProduct',
    'PlaceAltTextId',
    'JobAltTextId',
    'ProductAltTextId',
  ],
  valuesOf(entry) {
    const row = [
      entry.id,
      entry.instructionType,
      entry.textId,
      ...noFlags,
      entry.alternativeTextIdPlace,
      entry.alternativeTextIdJob,
      entry.alternativeTextIdProduct,
    ];
    // The updater receives the array itself and its result is not used, so it can change the row
    // only in place, by position. Moving a column means checking those positions too.
    entry.accept(new EntryColumnUpdater(row));
    return row;
  },
  versionAt: 1,
};

/** The entry without the properties of its kind. Undefined for a kind that this app does not know. */
export function entryFromRow(row: SqlRow): Entry | undefined {
  // The stored kind picks the class, so it must be known before any property can be set.
  const entry = EntryFactory.createEntry(Number(row.InstructionType) as InstructionType, Number(row.EntryId));
  if (!entry) return undefined;
  entry.textId = Number(row.TextId);
  entry.alternativeTextIdPlace = Number(row.PlaceAltTextId);
  entry.alternativeTextIdJob = Number(row.JobAltTextId);
  entry.alternativeTextIdProduct = Number(row.ProductAltTextId);
  entry.accept(new ReadEntryRowVisitor(row));
  return entry;
}
