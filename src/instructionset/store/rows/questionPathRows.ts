/*
 * Flattens question paths into one row for each reference and gathers such rows into lists again.
 * `referencesOf` pairs every reference with its path, so that a row format finds the values of
 * both in one item. `referencesByPath` groups by the path id alone.
 */
import { InstructionReference } from 'questionpath';
import type { SqlRow } from '@/platform/storage/sql';
import type { QuestionPathReferences } from '../storedRecords';
import type { RowFormat } from './RowFormat';

interface ReferenceOfPath {
  path: QuestionPathReferences;
  reference: InstructionReference;
  /**
   * Neither `valuesOf` in this file writes this value.
   */
  versionId?: number;
}

export const questionPathRows: RowFormat<ReferenceOfPath> = {
  table: 'IS_QuestionPath',
  columns: ['QuestionPathId', 'QuestionPathType', 'InstructionType', 'InstructionId', '[Index]'],
  valuesOf: ({ path, reference }) => [path.id, path.type, reference.type, reference.id, reference.index],
  versionAt: 1,
};

export const questionPathRows_V2: RowFormat<ReferenceOfPath> = {
  ...questionPathRows,
  columns: [...questionPathRows.columns, 'QuestionPathIdRef'],
  // The extra value goes last, just as its column does, so the shared positions stay the same.
  valuesOf: (item) => [...questionPathRows.valuesOf(item), item.path.questionPathIdRef],
};

/** One row for each reference. A path without references has no rows. */
export function referencesOf(paths: readonly QuestionPathReferences[]): ReferenceOfPath[] {
  // Two paths with 2 and 0 references give two items, both for the first path.
  return paths.flatMap((path) =>
    path.references.map((reference) => ({ path, reference, versionId: path.versionId })),
  );
}

/** The references of each path, in the order of the rows. */
export function referencesByPath(rows: readonly SqlRow[]): Map<number, InstructionReference[]> {
  const paths = new Map<number, InstructionReference[]>();
  for (const row of rows) {
    const pathId = Number(row.QuestionPathId);
    // The first row of a path starts its list; later rows find the same array and append to it.
    const references = paths.get(pathId) ?? [];
    paths.set(pathId, references);
    references.push(
      new InstructionReference(Number(row.InstructionType), Number(row.InstructionId), Number(row.Index)),
    );
  }
  return paths;
}
