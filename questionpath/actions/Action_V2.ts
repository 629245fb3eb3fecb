/*
 * Adds a version id to an action and leaves the rest to the base class. The version comes second,
 * so later arguments sit one place further than in `Action`.
 */
import type { ActionType } from '../enumerations/ActionType';
import { Action } from './Action';

/** An action that knows the version of the instruction set it belongs to. */
export class Action_V2 extends Action {
  constructor(
    id: number,
    public versionId: number,
    actionGroupId: number,
    actionType: ActionType,
    textId: number,
    questionPathId: number,
    placeActionId: number,
    linkedPlyxRegistrationId: number,
    disableInfo: number,
    confirmation: boolean,
    closeQpWhenDriving: boolean,
    plyxPlaceActionId: number,
    fixedActionId: number,
    planningModule: string,
    englishName?: string,
  ) {
    // `versionId` stays out of this call. A clone still has it, because `clone` copies own fields.
    super(
      id,
      actionGroupId,
      actionType,
      textId,
      questionPathId,
      placeActionId,
      linkedPlyxRegistrationId,
      disableInfo,
      confirmation,
      closeQpWhenDriving,
      plyxPlaceActionId,
      fixedActionId,
      planningModule,
      englishName,
    );
  }
}
