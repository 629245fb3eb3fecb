import { ActionType } from 'questionpath/enumerations/ActionType';

/** Where the state keeps the running path of a kind of action. */
export function getActionTypeName(actionType: ActionType | undefined): 'activities' | 'registrations' {
  return actionType === ActionType.Activity ? 'activities' : 'registrations';
}
