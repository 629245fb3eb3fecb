/*
 * Maps four kinds of records to the tables that hold them, for writing only. Each format pairs a
 * list of column names with a function that returns the values in that same order.
 */
import { RowHelper } from '../codec/RowHelper';
import type { AlternateActionLinkPlannedAction } from './AlternateActionLinkPlannedAction';
import type { AlternativeText } from './AlternativeText';
import type { DocTypeAtWork } from './DocTypeAtWork';
import type { RowFormat } from './RowFormat';
import type { Text } from './Text';

export const textRows: RowFormat<Text> = {
  table: 'IS_Text',
  columns: ['LanguageId', 'TextId', 'Text'],
  // The fields are picked by name, but the order of the returned array decides which column each
  // one reaches.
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
  // The replacing action comes first and the planned one second; swapped, the link would point the
  // wrong way.
  valuesOf: ({ actionId, plyxPlaceActionId }) => [actionId, plyxPlaceActionId],
  versionAt: 0,
};

export const docTypeRows: RowFormat<DocTypeAtWork> = {
  table: 'IS_DocTypeAtWork',
  columns: ['UniqueId', 'TextId', 'IsActive'],
  // `isActive` is the one value that needs converting, for an INTEGER column.
  valuesOf: ({ docTypeUniqueId, textId, isActive }) => [
    docTypeUniqueId,
    textId,
    RowHelper.fromBoolean(isActive),
  ],
  versionAt: 0,
};
