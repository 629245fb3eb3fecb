import { trackingConstants } from '@/core/constants/trackingConstants';
import type { RootState } from '@/core/store/storeTypes';

export const isDriving = ({ driveState }: RootState) => driveState.state === trackingConstants.DRIVING;

/** Whether the workflow of an activity is not finished. */
export function isWorkflowUnderWay({ questionPath }: RootState): boolean {
  const { currentAction, currentQuestion, feedbacks } = questionPath.activities;
  return Boolean(currentAction && (currentQuestion || feedbacks.length > 0));
}
