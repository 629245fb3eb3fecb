/*
 * Describes how four small records become rows of their tables; nothing here reads them back.
 * `columns` and `valuesOf` match by position, so a change to one needs the same change to the
 * other.
 */
import { RowHelper } from '@/instructionset/codec/RowHelper';
import type {
  AlternateActionLinkPlannedAction,
  AlternativeText,
  DocTypeAtWork,
  Text,
} from '../storedRecords';
import type { RowFormat } from './RowFormat';

export const textRows: RowFormat<Text> = {
  table: 'IS_Text',
  columns: ['LanguageId', 'TextId', 'Text'],
  // The language comes first, unlike in the constructor of `Text`. Both ids are numbers, so the
  // compiler would not notice a swap.
  valuesOf: ({ languageId, textId, text }) => [languageId, textId, text],
  versionAt: 0,
};

export const alternativeTextRows: RowFormat<AlternativeText> = {
  table: 'IS_AlternativeText',
  columns: ['RootTextId', 'CalledFrom', 'TextId'],
  valuesOf: ({ rootTextID, calledFrom, textID }) => [rootTextID, calledFrom, textID],
  versionAt: 0,
};

export const plannedLinkRows: RowFormat<AlternateActionLinkPlannedAction> = {
  table: 'IS_AlternativePlannedLink',
  columns: ['ActionId', 'PlyxPlaceActionID'],
  valuesOf: ({ actionId, plyxPlaceActionId }) => [actionId, plyxPlaceActionId],
  versionAt: 0,
};

export const docTypeRows: RowFormat<DocTypeAtWork> = {
  table: 'IS_DocTypeAtWork',
  columns: ['UniqueId', 'TextId', 'IsActive'],
  // Only the flag is converted, because its column is an INTEGER.
  valuesOf: ({ docTypeUniqueId, textId, isActive }) => [
    docTypeUniqueId,
    textId,
    RowHelper.fromBoolean(isActive),
  ],
  versionAt: 0,
};
