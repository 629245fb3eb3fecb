/*
 * Translates actions to rows of `IS_Action` and back. Writing goes by position, reading by column
 * name. Both readers share `valuesAfterId` for the constructor arguments and `withStoredState` for
 * what is assigned after construction, so a new column has to be added on both the writing and the
 * reading side.
 */
import { Action, Action_V2, type ActionType, type QuestionPathType } from 'questionpath';
import { RowHelper } from '@/instructionset/codec/RowHelper';
import type { SqlRow } from '@/platform/storage/sql';
import type { RowFormat } from './RowFormat';

export const actionRows: RowFormat<Action> = {
  table: 'IS_Action',
  columns: [
    'ActionId',
    'ActionGroupId',
    'PlaceActionId',
    'TextId',
    'InstructionType',
    'LinkedPlyxRegistration',
    'QuestionPathId',
    'DisableInfo',
    'PlanningEntryCount',
    'QuestionPathType',
    'Confirmation',
    'CloseQpWhenDriving',
    'FixedActionId',
    'PlanningModule',
  ],
  // Each value must stand at the position of its name in `columns`; `actionType` goes into the
  // column `InstructionType`.
  valuesOf: (action) => [
    action.id,
    action.actionGroupId,
    action.placeActionId,
    action.textId,
    action.actionType,
    action.linkedPlyxRegistrationId,
    action.questionPathId,
    action.disableInfo,
    action.planningEntryCount,
    action.questionPathType,
    RowHelper.fromBoolean(action.confirmation),
    RowHelper.fromBoolean(action.closeQpWhenDriving),
    action.fixedActionId,
    action.planningModule,
  ],
  versionAt: 1,
};

export const actionFromRow = (row: SqlRow): Action =>
  withStoredState(new Action(Number(row.ActionId), ...valuesAfterId(row)), row);

/**
 * The version id comes second, before the values that both constructors share.
 */
export const actionFromRow_V2 = (row: SqlRow): Action_V2 =>
  withStoredState(new Action_V2(Number(row.ActionId), Number(row.VersionId), ...valuesAfterId(row)), row);

/**
 * The order is that of the constructor parameters, not of `columns`: `InstructionType` comes
 * before `TextId` here. `as const` makes the result a tuple, which TypeScript needs to spread it
 * into fixed parameters.
 */
function valuesAfterId(row: SqlRow) {
  return [
    Number(row.ActionGroupId),
    Number(row.InstructionType) as ActionType,
    Number(row.TextId),
    Number(row.QuestionPathId),
    Number(row.PlaceActionId),
    Number(row.LinkedPlyxRegistration),
    Number(row.DisableInfo),
    RowHelper.toBoolean(row.Confirmation),
    RowHelper.toBoolean(row.CloseQpWhenDriving),
    // `plyxPlaceActionId`: the planned actions that this one can replace have a table of their own.
    -1,
    Number(row.FixedActionId),
    String(row.PlanningModule),
  ] as const;
}

/**
 * The type parameter lets an `Action_V2` come back as an `Action_V2`.
 */
function withStoredState<Stored extends Action>(action: Stored, row: SqlRow): Stored {
  action.questionPathType = Number(row.QuestionPathType) as QuestionPathType;
  action.planningEntryCount = Number(row.PlanningEntryCount);
  return action;
}
