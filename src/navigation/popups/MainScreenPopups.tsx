import { memo } from 'react';
import { PlanningPopups } from './PlanningPopups';
import { WorkflowPopups } from './WorkflowPopups';

/** The dialogs that can appear over any page of the older platform's main screen. */
export const MainScreenPopups = memo(function MainScreenPopups() {
  return (
    <>
      <WorkflowPopups />
      <PlanningPopups />
    </>
  );
});
