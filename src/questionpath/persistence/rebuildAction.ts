import { Action } from 'questionpath';

/** The action from its stored fields. Its list of entries is empty. */
export function rebuildAction(stored: Action): Action {
  const action = new Action(
    stored.id,
    stored.actionGroupId,
    stored.actionType,
    stored.textId,
    stored.questionPathId,
    stored.placeActionId,
    stored.linkedPlyxRegistrationId,
    stored.disableInfo,
    stored.confirmation,
    stored.closeQpWhenDriving,
    stored.plyxPlaceActionId,
    stored.fixedActionId,
    stored.planningModule,
    // When the state is restored, there are no texts yet in which a missing name could be looked up.
    stored.englishName ?? '',
  );
  const { questionPathType = action.questionPathType, planningEntryCount = 0, englishName } = stored;
  return Object.assign(action, { questionPathType, planningEntryCount, englishName });
}
