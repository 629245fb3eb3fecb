/*
 * Checks that a workflow stays usable when a company's question runs to hundreds of characters.
 * useSet answers the app's request for an instruction set with one from the test, so its route has
 * to be in place before linkVehicle or startPlannedDay brings the app to ask for it. The first
 * test builds a whole set with writeDutchSet; the second puts the long text into the ordinary
 * driver's day.
 */
import type { Page } from '@playwright/test';
import { ActionType, InstructionType } from 'questionpath';
import { driverDay, driverDayVersion } from '../services/instructionsets/driverDay';
import { InstructionSetWriter, pack } from '../services/instructionsets/InstructionSetWriter';
import { FixedActionId } from '../src/core/activity/FixedActionId';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { CustomerPage } from './pages/CustomerPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { startPlannedDay } from './support/plannedWork';
import { linkVehicle } from './support/startWork';
import { expect, test } from './support/test';

/**
 * The sentence with its closing space is 78 characters long, so seven of them and the last word
 * make 552.
 */
const question = `${'Kijk de plaatjes, de banden, de lading en de papieren na voordat je vertrekt. '.repeat(7)}Klaar?`;

/** The driver's phone gets this instruction set, on a small screen. */
async function useSet(page: Page, id: number, xml: string): Promise<void> {
  await page.route('**/v1/instructionsets/*?*', (route) =>
    route.fulfill({ json: { id, instructionset: pack(xml) } }),
  );
  if (test.info().project.name === 'phone') await page.setViewportSize({ width: 360, height: 640 });
}

/** A company that writes Dutch, but for one name. The questions that begin its shifts have none. */
function writeDutchSet(version: number): string {
  const set = new InstructionSetWriter(version);
  // Only the second of the four texts is filled, so a phone in English finds nothing in its own
  // language and has to fall back on the Dutch.
  const text = (dutch: string) => set.text(undefined, dutch, undefined, undefined);
  const shift = set.pathOfAction([
    set.entry(InstructionType.Choice, text(question), {
      Choice: ['Ja', 'Nee, nog niet'].map((option) => ({ TextID: text(option) })),
    }),
    set.entry(InstructionType.DateTime, text('Tot wanneer?'), {
      Mask: { TextID: text('DD/MM/JJJJ'), RegEx: 'DD-MM-YYYY' },
      ProposeCurrent: true,
    }),
  ]);
  // Refers to the path by the id that pathOfAction returned, so the path has to be written first.
  set.action({
    ActionID: 3002,
    TextID: 0,
    Instruction: ActionType.Registration,
    ID: shift,
    FixedActionId: FixedActionId.StartNewDriver,
    DisableInfo: 3,
  });
  set.action({ ActionID: 2001, TextID: text('Laden') });
  set.action({ ActionID: 2002, TextID: set.text('Rest', undefined, undefined, undefined) });
  return set.toXml();
}

test('a driver whose phone is in English gets through the long questions of a Dutch company', async ({
  page,
}) => {
  await useSet(page, 77, writeDutchSet(77));
  await linkVehicle(page);
  const workflow = new WorkflowPage(page);
  await workflow.isAsked(question);
  await workflow.choose(question, 'Nee, nog niet');
  await workflow.isAsked('Tot wanneer?');
  await workflow.goOn();
  await workflow.confirm();
  const activities = new ActivitiesPage(page);
  await activities.isShown();
  await expect(page.getByText('Laden')).toBeVisible();
  await expect(page.getByText('Rest')).toBeVisible();
});

test('a customer can sign below a long question', async ({ page, services }) => {
  // The version stays that of the ordinary set; just the one text changes. replaceAll would read a
  // dollar sign in the new text as a pattern, and the question has none.
  await useSet(page, driverDayVersion, driverDay().replaceAll('Let the customer sign', question));
  const planning = await startPlannedDay(page, services);
  await planning.startPlace(120_640, 70);
  const workflow = new WorkflowPage(page);
  await workflow.type('How many crates?', '20');
  await workflow.isAsked(question);
  if (test.info().project.name === 'phone') {
    // The wheel turns where the mouse is, so the pointer has to rest on the question before the
    // page is scrolled.
    await page.getByText(question).hover();
    await page.mouse.wheel(0, 2500);
    await expect(page.getByText(question)).not.toBeInViewport();
  }
  await new CustomerPage(page).sign();
  await workflow.goOn();
  await workflow.confirm();
});
