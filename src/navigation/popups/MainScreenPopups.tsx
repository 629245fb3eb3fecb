import { memo } from 'react';
import { PlanningPopups } from './PlanningPopups';
import { WorkflowPopups } from './WorkflowPopups';

/** What can appear over any page of the main screen of the older platform. */
export const MainScreenPopups = memo(function MainScreenPopups() {
  return (
    <>
      <WorkflowPopups />
      <PlanningPopups />
    </>
  );
});
