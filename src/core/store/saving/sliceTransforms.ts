import { activitiesTransform } from '@/activities/state/activitiesTransform';
import { activityReducerTransform } from '@/activities/state/activityReducerTransform';
import { driveStateTransform } from '@/activities/state/driveStateTransform';
import { conversationsTransform } from '@/chat/state/conversationsTransform';
import { configPersistTransform } from '@/core/configuration/state/configPersistTransform';
import { settingTransform } from '@/core/device/state/settingReducer';
import { messagingTransform } from '@/messaging/state/messagingTransform';
import { scheduleTransform } from '@/planning/schedule/state/scheduleReducer';
import { planningPersistTransform } from '@/planning/state/planningPersistTransform';
import { questionPathPersistTransform } from '@/questionpath/state/questionPathPersistTransform';
import { authPersistTransform } from '@/signin/state/authPersistTransform';
import type { SliceTransforms } from './loadSliceTransforms';

/**
 * Slices that JSON alone does not bring back as they were. A subsystem keeps its transform beside its slice and
 * names it here; every other slice is saved and restored as it is.
 */
export const sliceTransforms: SliceTransforms = {
  auth: authPersistTransform,
  activities: activitiesTransform,
  activityReducer: activityReducerTransform,
  driveState: driveStateTransform,
  questionPath: questionPathPersistTransform,
  planning: planningPersistTransform,
  messagingReducer: messagingTransform,
  schedule: scheduleTransform,
  setting: settingTransform,
  config: configPersistTransform,
  conversations: conversationsTransform,
};
