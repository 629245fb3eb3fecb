/*
 * Translates the options of a choice to rows of `IS_ChoiceDetail` and back. All kinds of options
 * share one table, so the columns that only a `VariableChoiceDetail` uses are filled with -1 for
 * the others. A row does not say which class it came from: `newDetail` derives that from the
 * choice, which therefore has to exist before its options are read.
 */
import {
  BufferReference,
  type ChoiceBase,
  ChoiceDetail,
  type ChoiceDetailBase,
  InstructionReference,
  ReportTypeInstruction,
  ScanStateChoiceDetail,
  ScanStateEntry,
  VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { RowHelper } from '@/instructionset/codec/RowHelper';
import type { SqlRow } from '@/platform/storage/sql';
import type { RowFormat } from './RowFormat';

const { fromBoolean, toBoolean, toNumber } = RowHelper;
/**
 * Written where an option has no reference or no buffer columns. Valid buffer types and indexes
 * start at 0, as the check in `choiceDetailFromRow` shows.
 */
const none = -1;

export const choiceDetailRows: RowFormat<ChoiceDetailBase> = {
  table: 'IS_ChoiceDetail',
  columns: [
    'EntryId',
    '[Index]',
    'ExitRecursiveLoop',
    'ShowOnScreen',
    'ShowOnTrip',
    'ShowOnPlace',
    'ShowOnJob',
    'ShowOnProduct',
    'TextId',
    'InstructionType',
    'InstructionId',
    'ChoiceDetailId',
    'ShowIfBufferEmpty',
    'PropertyType',
    'PropertyValue',
    'ReportTypeInstruction',
    'AllowMultiple',
  ],
  // The values follow the order of `columns`. Both branches of the spread give exactly three
  // values, for `ShowIfBufferEmpty`, `PropertyType` and `PropertyValue`; with fewer, the last two
  // values would move into the wrong columns.
  valuesOf: (detail) => [
    detail.parent.id,
    detail.index,
    fromBoolean(detail.exitRecursiveLoop),
    fromBoolean(detail.showOnScreen),
    fromBoolean(detail.showOnTrip),
    fromBoolean(detail.showOnPlace),
    fromBoolean(detail.showOnJob),
    fromBoolean(detail.showOnProduct),
    detail.textId,
    detail.instructionReference?.type ?? none,
    detail.instructionReference?.id ?? none,
    detail.id ?? 0,
    ...(detail instanceof VariableChoiceDetail
      ? [
          fromBoolean(detail.showIfBufferEmpty),
          detail.displayFromStorageString?.type,
          detail.displayFromStorageString?.index,
        ]
      : [none, none, none]),
    detail.reportTypeInstruction ?? ReportTypeInstruction.Default,
    fromBoolean(detail.allowMultiple),
  ],
  versionAt: 1,
};

/** `entry` is the choice that the option belongs to. */
export function choiceDetailFromRow(entry: ChoiceBase, row: SqlRow): ChoiceDetailBase {
  // The brackets in `columns` only quote the name, since INDEX is an SQL keyword. The row has it
  // as `Index`.
  const index = toNumber(row.Index);
  const detail = newDetail(entry, index, toBoolean(row.ExitRecursiveLoop));
  detail.showOnScreen = toBoolean(row.ShowOnScreen);
  detail.showOnTrip = toBoolean(row.ShowOnTrip);
  detail.showOnPlace = toBoolean(row.ShowOnPlace);
  detail.showOnJob = toBoolean(row.ShowOnJob);
  detail.showOnProduct = toBoolean(row.ShowOnProduct);
  detail.textId = toNumber(row.TextId);
  // A stored 0 also becomes `Default`, because `||` replaces every falsy value.
  detail.reportTypeInstruction = toNumber(row.ReportTypeInstruction) || ReportTypeInstruction.Default;
  // The reference gets the option's own index. It is created for each row, also for one that was
  // written with -1 as type and id.
  detail.instructionReference = new InstructionReference(
    toNumber(row.InstructionType),
    toNumber(row.InstructionId),
    index,
  );
  detail.allowMultiple = toBoolean(row.AllowMultiple);
  detail.id = toNumber(row.ChoiceDetailId);
  if (detail instanceof VariableChoiceDetail) {
    detail.showIfBufferEmpty = toBoolean(row.ShowIfBufferEmpty);
    const bufferType = toNumber(row.PropertyType);
    const bufferIndex = toNumber(row.PropertyValue);
    // Both numbers must be 0 or higher. Type 0 with index 4 gives a reference, while -1 in either
    // column leaves the property as the constructor set it.
    if (bufferType > none && bufferIndex > none) {
      detail.displayFromStorageString = new BufferReference(bufferIndex, bufferType);
    }
  }
  return detail;
}

/**
 * The class chosen here decides whether `choiceDetailFromRow` reads the buffer columns. A scan
 * state option takes a report instruction instead of the loop flag, and the stored instruction is
 * assigned afterwards.
 */
function newDetail(entry: ChoiceBase, index: number, exitRecursiveLoop: boolean): ChoiceDetailBase {
  if (entry instanceof VariableChoice) return new VariableChoiceDetail(entry, index, exitRecursiveLoop);
  if (entry instanceof ScanStateEntry) {
    return new ScanStateChoiceDetail(entry, index, ReportTypeInstruction.Default);
  }
  return new ChoiceDetail(entry, index, exitRecursiveLoop);
}
