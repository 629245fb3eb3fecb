import { SchedulePage } from '../pages/SchedulePage';
import { WorkflowPage } from '../pages/WorkflowPage';
import { setNetwork } from '../support/network';
import { ben } from '../support/signInToChat';
import { comesToRest } from '../support/watchApp';
import { wordsFor } from '../support/words';
import type { Tour } from './Tour';

/** Remarks from the office, of which only two lines are shown. */
const remarks = /^(Report at the gatehouse|Keep between 2 and 4)/;

/** Starts while the services refuse the list of trips and the chat. */
export async function trips({ page, services, see, tap, words }: Tour): Promise<void> {
  const { switches, url } = services;
  const schedule = new SchedulePage(page);
  await tap('bottomNavigationConversations');
  await see('chat, not to be reached', words('messaging2point0.action.reload', 'Reload'));
  await schedule.open();
  await see('schedule, not to be fetched', 'scheduleErrorState');
  switches.answerNormally();
  const body = { items: [], metadata: { pagination: { totalCount: 0 } } };
  switches.answerWith({ path: '/v3/drivers/drv-2002/legs', status: 200, body });
  await words('schedule.legs.error.reload.button', 'Reload').click();
  await see('schedule, no trips', 'scheduleEmptyState');

  await tap('bottomNavigationConversations');
  switches.answerNormally();
  await words('messaging2point0.action.reload', 'Reload').click();
  await see('chat, conversations', 'unreadCount', /^(Let me know|Good\. Bay 2)/);
  const change = { name: 'Venlo – Rotterdam, cold store Maasvers (ramp 4)' };
  await fetch(`${url}/test/legs/${ben.login}/leg-3`, { method: 'PUT', body: JSON.stringify(change) });
  await see('schedule, notice', 'scheduleLegUpdatePopup', /^(Let me know|Good\. Bay 2)/);
  await tap('modalAction');
  await see('schedule', schedule.leg('Utrecht – Antwerp'));

  await schedule.leg('Antwerp – Utrecht').click();
  await see('leg, has to wait', 'startFinishLegButton');
  await schedule.goBack();
  await schedule.leg('Utrecht – Antwerp').click();
  await see('leg, information', schedule.text(/^Chilled goods/));
}

/** From a leg down to a load carrier. */
export async function stops({ page, services, isPhone, see, tap, words, openTab }: Tour): Promise<void> {
  const schedule = new SchedulePage(page);
  const stopButton = (step: 'Start' | 'Finish') =>
    schedule.stopButton.getByText(
      wordsFor(`schedule.trip.leg.feedback.dialog.${step.toLowerCase()}.actionTitle`, step),
    );
  await openTab(1);
  await see('leg, stops', 'missionCard', remarks);
  await tap('startFinishLegButton');
  await see('leg, question before the start', 'modalStartFinishButton', remarks);
  services.switches.answerWith({ method: 'PUT', path: '/v2/trips/', status: 400, times: 1 });
  await tap('modalStartFinishButton');
  await see('leg, start refused', 'feedbackError', remarks);
  await tap('startFinishLegButton', 'modalStartFinishButton');
  await schedule.stopButton.click();
  await see('activity, question before the start', 'startFinishActionConfirmBtn', remarks);
  await tap('startFinishActionConfirmBtn');
  await see('leg, running', stopButton('Finish'), remarks);
  await schedule.stopButton.click();
  await tap('startFinishActionConfirmBtn');
  await stopButton('Start').waitFor();
  if (isPhone) {
    await words('schedule.show.more.button.title', 'Show more').click();
    await see('leg, whole remark', words('schedule.show.less.button.title', 'Show less'));
  }

  await tap('LegListItem-0-1');
  await see('activity, information', 'startFinishActionButton');
  await openTab(1);
  await see('activity, orders', schedule.text('48211 Dairy'), remarks);
  await schedule.text('48211 Dairy').click();
  await see('order, information', 'orders_details_tabs');
  await openTab(1);
  await see('order, load carriers', schedule.text('Euro pallet 2'));
  await schedule.text('Euro pallet 2').click();
  await schedule.text('Euro pallet 1').waitFor({ state: 'hidden' });
  await see('load carrier', schedule.text('Young cheese, 48 wheels, 590 kg.'));
  await schedule.goBack();
  await schedule.text('Euro pallet 1').waitFor();
  await schedule.goBack();

  await tap('startFinishActionButton', 'startFinishActionConfirmBtn');
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Order number');
  await workflow.saveAndLeave();
  await comesToRest(page, 0);
  await setNetwork(page, false);
  await see('activity, to be resumed without network', 'resumeWorkflowNotice', remarks);
  await schedule.open();
  await see('schedule, without network', schedule.leg('Utrecht – Antwerp').filter({ visible: true }));
  await setNetwork(page, true);
}
