import { expect, type Locator, type Page } from '@playwright/test';
import type { ArrivedRequest } from '../../services/TestSwitches';
import { WorkflowPage } from '../pages/WorkflowPage';
import type { Dice } from './Dice';
import type { Errand, RoughDay } from './RoughDay';

interface Question {
  text: string;
  /** The position among all answers of the workflow, including automatic ones. */
  position: number;
  /** Returns the control that confirms the answer, and the value that is reported. */
  answer(page: Page, dice: Dice): Promise<[Locator, string]>;
}

const choice = (text: string, position: number, options: string[]): Question => ({
  text,
  position,
  async answer(page, dice) {
    const name = dice.pick(options);
    return [page.getByRole('button', { name, exact: true }), String(options.indexOf(name))];
  },
});

const typed = (text: string, position: number, invent: (dice: Dice) => string): Question => ({
  text,
  position,
  async answer(page, dice) {
    const { field, wayOn } = new WorkflowPage(page);
    const value = invent(dice);
    await field.fill(value);
    return [wayOn, value];
  },
});

const picture = (text: string, position: number): Question => ({
  text,
  position,
  async answer(page) {
    const workflow = new WorkflowPage(page);
    await page.getByRole('button', { name: 'Add picture' }).waitFor();
    // The picture from before a kill may still be there.
    if (await workflow.wayOn.isDisabled()) {
      await workflow.addPicture(await page.screenshot({ clip: { x: 0, y: 0, width: 80, height: 80 } }));
    }
    return [workflow.wayOn, ''];
  },
});

/** Small enough that the workflow does not ask for a receipt. */
const litres = (dice: Dice) => `${dice.between(1, 9)}`;
const amount = (dice: Dice) => `${dice.between(1, 8)}.${dice.between(0, 9)}${dice.between(1, 9)}`;

const workflows = [
  {
    name: 'Waiting',
    id: '1002',
    questions: [choice('What are you waiting for?', 0, ['A free dock', 'Papers', 'Traffic'])],
    answerCount: 1,
    closesByItselfOnPhones: true,
  },
  {
    name: 'Refuelling',
    id: '1005',
    questions: [typed('How many litres?', 0, litres), typed('Price of a litre', 1, amount)],
    answerCount: 7,
    textMessages: 1,
    nextId: '1001',
  },
  {
    name: 'Damage',
    id: '1010',
    questions: [
      choice('What is damaged?', 0, ['The vehicle', 'The load']),
      typed('What happened?', 1, (dice) => `Strap ${dice.between(1, 9999)} tore`),
      picture('Take a picture of it', 2),
      typed('How many minutes did it cost?', 3, (dice) => String(dice.between(1, 999))),
    ],
    answerCount: 4,
    pictures: 1,
  },
];

const formsOfPlace = '1104';

/** An activity as it was reported to the office. */
interface Done {
  id?: string;
  answers: unknown[];
  closings: unknown[];
}

/** The activities of a day. Includes the workflows of planned places, whose reports look the same. */
export class WorkflowDiary {
  readonly activities: Done[] = [];
  pictures = 0;
  /** Text messages that workflows send to all dispatchers. */
  textMessages = 0;
}

/** A driver of the older platform starts an activity, answers its questions and confirms it. */
export function workflowErrand(diary: WorkflowDiary): Errand {
  async function run(day: RoughDay): Promise<void> {
    const { page, dice } = day;
    const workflow = dice.pick(workflows);
    const { name, id, questions, answerCount, nextId } = workflow;
    const listed = page.getByTestId('qpActionListItem').filter({ hasText: name });
    const confirm = new WorkflowPage(page).wayOn.filter({ hasText: 'Confirm' });
    const isConfirmed = !workflow.closesByItselfOnPhones || page.viewportSize()!.width > 600;
    const signs = [
      ...questions.map(({ text }) => page.getByText(text, { exact: true }).last()),
      isConfirmed ? confirm : listed,
    ];

    const answers: unknown[] = Array.from({ length: answerCount }, () => expect.anything());
    await day.take({ from: listed, prepare: () => listed, to: signs[0]! });
    for (const [index, question] of questions.entries()) {
      const prepare = async () => {
        const [control, value] = await question.answer(page, dice);
        answers[question.position] = value;
        return control;
      };
      await day.take({ from: signs[index]!, prepare, to: signs[index + 1]! });
    }
    if (isConfirmed) await day.take({ from: confirm, prepare: () => confirm, to: listed });

    diary.activities.push({ id, answers, closings: ['ClosedByDriver'] });
    if (nextId) diary.activities.push({ id: nextId, answers: [], closings: [] });
    diary.pictures += workflow.pictures ?? 0;
    diary.textMessages += workflow.textMessages ?? 0;
  }

  return {
    reportedTo: /^\/v1\/actions|^\/v2\/api\/messages\/send/,
    run,
    judge: (reports) => expect(readOffice(reports)).toEqual({ ...diary }),
  };
}

interface Body {
  actionId?: string;
  creationTimestamp?: string;
  action?: { creationTimestamp: string };
  entryFeedbacks?: { value: string }[];
  reason?: string;
  images?: unknown[];
  contactId?: string;
}

/** The forms of a planned place belong to a registration, and each change of a form is reported again. */
const isOfForm = ({ actionId, entryFeedbacks }: Body) =>
  actionId === formsOfPlace || entryFeedbacks?.[0]?.value === '||~||';

function readOffice(reports: ArrivedRequest[]) {
  const bodies = reports.map(({ body }) => body as Body).filter((body) => !isOfForm(body));
  const activities: (Done & { time?: string })[] = [];
  const activityAt = (time?: string) => {
    const known = activities.findLast((activity) => activity.time === time);
    // An activity without an id has answers that belong to no start.
    return known ?? activities[activities.push({ time, answers: [], closings: [] }) - 1]!;
  };
  for (const { actionId, creationTimestamp: time, action, entryFeedbacks = [], reason } of bodies) {
    if (actionId) activities.push({ id: actionId, time, answers: [], closings: [] });
    if (!action) continue;
    const activity = activityAt(action.creationTimestamp);
    activity.answers.push(...entryFeedbacks.map(({ value }) => value));
    if (reason) activity.closings.push(reason);
  }
  return {
    activities: activities.map(({ time: _, ...activity }) => activity),
    pictures: bodies.flatMap(({ images = [] }) => images).length,
    textMessages: bodies.filter(({ contactId }) => contactId === '0').length,
  };
}
