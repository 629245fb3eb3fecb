import { demoDay } from '../../services/planning/demoDay';
import { ActivitiesPage } from '../pages/ActivitiesPage';
import { PlanningPage } from '../pages/PlanningPage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { setNetwork } from '../support/network';
import { signAndConfirm, tractor } from '../support/plannedWork';
import type { Tour } from './Tour';

/** The floating button of a phone, or the button on a tablet's map strip. */
const mapButton = /^fab-|^fullScreenMap$/;

/** From the notice about a new planning down to a product. */
export async function plannedDay({ page, services, isPhone, see, tap, words, openTab }: Tour): Promise<void> {
  const planning = new PlanningPage(page);
  await new ActivitiesPage(page).isShown();
  await planning.openList();
  await see('planning, none', words('planningPage.emptyStateMessage.title.noItems', 'No planning'));
  await tap('bottomNavigationDriverActivitiesModule');
  await new ActivitiesPage(page).isShown();
  services.planning.plan(tractor.id, demoDay(services.url));
  await see('planning, notice', 'ModalPopupDialog');
  await tap('modalAction', 'infoPreview');
  await see('planning', planning.text('Industrielaan 4'));

  await tap('trip_40');
  await see('trip, information', 'infoBlock');
  await tap(mapButton);
  await see('trip, map', 'pin_50');
  if (isPhone) {
    await tap('pin_50');
    await see('trip, map with a picked place', 'pickedPlace');
  }
  await tap(mapButton);
  await openTab(1);
  await see('trip, places', 'place_50');

  await planning.openPlace(50);
  await see('place, information', planning.text('Route planner'));
  await planning.text('Route planner').click();
  await see('place, link without an app', 'ModalPopupDialog');
  await tap('modalAction');
  await openTab(1);
  await see('place, jobs', 'job_51');
  await tap('job_51');
  await see('job, information', 'infoBlock');
  await openTab(1);
  await see('job, products', planning.text('FLOUR-25'));
  await planning.openList();
}

/** The marks and hints for running, finished and changed work. */
export async function tripAtWork({ page, services, see, tap, shown, words, openTab }: Tour): Promise<void> {
  const planning = new PlanningPage(page);
  const workflow = new WorkflowPage(page);
  const openPlaces = async () => {
    await planning.openList();
    await tap('trip_40');
    await shown('infoBlock').waitFor();
    await openTab(1);
  };
  await openPlaces();
  await planning.tripButton.click();
  await see('trip, question before the start', 'ActivityDialogMainView');
  await tap('dialogActionButton');
  await see('trip, running', words('planningPage.buttonText.stopTrip', 'Stop Trip'));
  await planning.buttonOf(65).click();
  await see('place, question before the start', 'ActivityDialogMainView');
  await tap('dialogActionButton');
  await shown('odoMeterEntry').fill('120510');
  await words('questionPath.actionBar.confirm', 'Confirm').click();
  await workflow.type('How many crates?', '20');
  await workflow.isAsked('Let the customer sign');
  await workflow.saveAndLeave();
  await shown('place_65').waitFor();

  await planning.openList();
  await see('planning, a trip is busy', planning.trip(40).getByTestId('StatusChip'));
  await tap('trip_41');
  await see('trip, has to wait', 'planningHelperAlert');
  await openPlaces();
  await planning.buttonOf(65).scrollIntoViewIfNeeded();
  await see('trip, a place is busy', planning.place(65).getByTestId('StatusChip'));
  await planning.buttonOf(65).click();
  await signAndConfirm(page);

  const Displaytext = 'Market Antwerp, wholesale hall 2, back door';
  await shown('place_60').waitFor();
  services.planning.changePlace(tractor.id, 60, { Displaytext });
  await planning.text(Displaytext).waitFor();
  await setNetwork(page, false);
  await planning.place(65).scrollIntoViewIfNeeded();
  await see('trip, done and changed places without network', 'place_65');
  await setNetwork(page, true);
}
