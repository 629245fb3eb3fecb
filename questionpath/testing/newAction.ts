import { Action } from '../actions/Action';
import { ActionType } from '../enumerations/ActionType';

/** An activity that the driver can start; `values` says what a test needs of it. */
export const newAction = (values: Partial<Action> = {}): Action =>
  Object.assign(
    new Action(
      7,
      1,
      ActionType.Activity,
      0,
      1,
      0,
      values.linkedPlyxRegistrationId ?? 0,
      0,
      true,
      false,
      0,
      0,
      '0',
      'Loading',
    ),
    values,
  );
