import { FixedActionId } from '../../instructionset/store/FixedActionId';

/** The activities that follow from driving and standing still. */
export const ActivityActionIds = {
  Driving: FixedActionId.Driving,
  Standstill: FixedActionId.Standstill,
} as const;
