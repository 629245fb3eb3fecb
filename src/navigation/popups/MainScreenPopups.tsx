import { PlanningPopups } from './PlanningPopups';
import { WorkflowPopups } from './WorkflowPopups';

/** What can appear over any page of the main screen of the older platform. */
export function MainScreenPopups() {
  return (
    <>
      <WorkflowPopups />
      <PlanningPopups />
    </>
  );
}
