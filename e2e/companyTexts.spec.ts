import { ActionType, InstructionType } from 'questionpath';
import { InstructionSetWriter, pack } from '../services/instructionsets/InstructionSetWriter';
import { FixedActionId } from '../src/core/activity/FixedActionId';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { linkVehicle } from './support/startWork';
import { expect, test } from './support/test';

const question = `${'Kijk de plaatjes, de banden, de lading en de papieren na voordat je vertrekt. '.repeat(7)}Klaar?`;

/** A company that writes Dutch, but for one name. The questions that begin its shifts have none. */
function writeDutchSet(version: number): string {
  const set = new InstructionSetWriter(version);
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
  const id = 77;
  await page.route('**/v1/instructionsets/*?*', (route) =>
    route.fulfill({ json: { id, instructionset: pack(writeDutchSet(id)) } }),
  );
  if (test.info().project.name === 'phone') await page.setViewportSize({ width: 360, height: 640 });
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
