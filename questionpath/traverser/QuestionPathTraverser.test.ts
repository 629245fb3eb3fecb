import { describe, expect, it } from 'vitest';
import { SetJobEntry } from '../entries/SetJobEntry';
import { SetNextQuestionPathEntry } from '../entries/SetNextQuestionPathEntry';
import { SetProductEntry } from '../entries/SetProductEntry';
import { CancelCurrentQuestionPath } from '../entrydata/CancelCurrentQuestionPath';
import { EmptyData } from '../entrydata/EmptyData';
import { SelectedChoice } from '../entrydata/SelectedChoice';
import { SelectedJob } from '../entrydata/SelectedJob';
import { SelectedProduct } from '../entrydata/SelectedProduct';
import { StcData } from '../entrydata/StcData';
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import { QuestionPathCompletedReason } from '../notifications';
import {
  automatic,
  choice,
  question,
  recursiveChoice,
  recursiveVariableChoice,
  subPath,
  text,
  walkForTests,
} from '../testing/walkForTests';
import { InstructionReference } from '../values/InstructionReference';
import { PlanningContextProxy } from '../values/PlanningContextProxy';

const place = new PlanningContextProxy(50, PlanningLevelType.Place);
const now = 1000;

describe('start and answers', () => {
  it('answers what needs no driver, then announces the first question once', async () => {
    const walk = walkForTests([automatic(1), automatic(2), question(3)]);

    await walk.traverser.startAsync(now);

    expect(walk.sent()).toEqual(['entered 0', 'entered 1', 'ready for 3']);
    expect(walk.currentId()).toBe(3);
  });

  it('waits after the last answer until somebody completes the path', async () => {
    const walk = walkForTests([question(1), automatic(2)]);
    await walk.traverser.startAsync(now);
    expect(walk.sent()).toEqual(['ready for 1']);

    await walk.answer(text('a'));
    expect(walk.sent()).toEqual(['entered 0', 'entered 1', 'ready for nothing']);

    await walk.answer(text('too late'));
    expect(walk.sent()).toEqual([]);
    expect(walk.answeredIds()).toEqual([1, 2]);
  });

  it.each([{ entries: [] }, { entries: [undefined, undefined] }])(
    'has nothing to ask or to announce in a path of $entries.length places without an entry',
    async ({ entries }) => {
      const walk = walkForTests(entries);
      await walk.traverser.startAsync(now);

      expect(walk.sent()).toEqual([]);
      expect(walk.currentId()).toBeUndefined();
    },
  );

  it('passes over the places of entries that this app does not know', async () => {
    const walk = walkForTests(
      [undefined, question(1), undefined, undefined, choice(2, [{ opens: 7 }]), undefined, question(3)],
      { subPaths: { 7: [undefined, question(71), undefined] } },
    );
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'), new SelectedChoice(0), text('b'), text('c'));

    expect(walk.answeredIds()).toEqual([1, 2, 71, 3]);
    expect(walk.currentId()).toBeUndefined();
  });

  it('records the time, the path and the planning item of an answer', async () => {
    const walk = walkForTests([question(1), question(2)], { planningContext: place });
    const picked = new PlanningContextProxy(61, PlanningLevelType.Product);
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'), new StcData(picked, 'Milk'));

    expect(walk.traverser.getFeedbackArray()).toMatchObject([
      { questionPath: { id: 1 }, feedbackId: 0, feedbackTimestamp: 1000, planningContext: place },
      { questionPath: { id: 1 }, feedbackId: 1, planningContext: picked },
    ]);
    expect(walk.traverser.getPlanningContext()).toBe(place);
  });

  it('replaces a provisional answer, and the work that it queued, by the final one', async () => {
    const walk = walkForTests([question(1), question(2)], { messagesAfter: [1] });
    await walk.traverser.startAsync(now);
    await walk.traverser.updateCurrentQuestionAsync(text('draft'), now);
    expect(walk.currentId()).toBe(1);
    await walk.answer(text('final'));

    expect(walk.sent()).toEqual(['ready for 1', 'updated 0', 'entered 0', 'ready for 2']);
    expect(walk.traverser.getFeedbackArray()).toMatchObject([
      { feedbackId: 0, entryData: { data: 'final' } },
    ]);
    expect(walk.operationIds()).toEqual([0]);
  });

  it('gives up on a chain of automatic answers that never ends, and names the entry', async () => {
    const walk = walkForTests([question(1), recursiveChoice(2, [{}, { exits: true }])], {
      automaticAnswers: { 2: () => new SelectedChoice(0, true) },
    });
    await walk.traverser.startAsync(now);

    await expect(walk.answer(text('a'))).rejects.toThrow('entry 2 ');
    expect(walk.answeredIds()).toHaveLength(10_001);
  });

  it('passes the failure of an observer on and stands still', async () => {
    const walk = walkForTests([question(1), question(2)]);
    await walk.traverser.startAsync(now);
    const observer = { receiveNotificationAsync: () => Promise.reject(new Error('no storage')) };
    walk.traverser.registerObserver(observer);

    await expect(walk.answer(text('a'))).rejects.toThrow('no storage');
    expect(walk.currentId()).toBe(1);

    walk.traverser.removeObserver(observer);
    await walk.answer(text('a'));
    expect(walk.answeredIds()).toEqual([1]);
    expect(walk.currentId()).toBe(2);
  });

  it('tells an observer as often as it is registered', async () => {
    const walk = walkForTests([question(1), question(2), question(3)]);
    let count = 0;
    const observer = {
      async receiveNotificationAsync() {
        count += 1;
        walk.traverser.removeObserver(observer);
      },
    };
    walk.traverser.registerObserver(observer);
    walk.traverser.registerObserver(observer);

    await walk.traverser.startAsync(now);
    expect(count).toBe(2);
    await walk.answer(text('a'));
    expect(count).toBe(2);
  });
});

describe('sub-paths', () => {
  it('comes back to the entry that opened the sub-path and goes on behind it', async () => {
    const walk = walkForTests([question(1), choice(2, [{ opens: 7 }]), question(3)], {
      subPaths: { 7: [choice(71, [{ opens: 8 }])], 8: [question(81), question(82)] },
    });
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'), new SelectedChoice(0), new SelectedChoice(0), text('b'), text('c'));

    expect(walk.answeredIds()).toEqual([1, 2, 71, 81, 82]);
    expect(walk.currentId()).toBe(3);
  });

  it.each([
    { name: 'is not stored', reference: subPath(404) },
    { name: 'is empty', reference: subPath(7) },
    { name: 'holds only unknown entries', reference: subPath(8) },
    { name: 'is no question path', reference: new InstructionReference(InstructionType.LoadActivity, 9, 0) },
  ])('goes on behind the entry when the sub-path $name', async ({ reference }) => {
    const entry = choice(1, [{}]);
    const option = entry.getChoiceDetail(0);
    if (option) option.instructionReference = reference;
    const walk = walkForTests([entry, question(2)], {
      subPaths: { 7: [], 8: [undefined], 9: [question(91)] },
    });
    await walk.traverser.startAsync(now);
    await walk.answer(new SelectedChoice(0));

    expect(walk.currentId()).toBe(2);
  });

  it('repeats a recursive choice until an option exits, whatever is chosen in the sub-paths', async () => {
    const walk = walkForTests([recursiveChoice(1, [{ opens: 7 }, { opens: 8, exits: true }]), question(2)], {
      subPaths: {
        7: [recursiveChoice(71, [{ exits: true }])],
        8: [choice(81, [{}]), recursiveChoice(82, [{}, { exits: true }])],
      },
    });
    const option = (index: number) => new SelectedChoice(index);
    await walk.traverser.startAsync(now);

    await walk.answer(option(0), option(0));
    expect(walk.currentId()).toBe(1);
    await walk.answer(option(1), option(0), option(0), option(1));

    expect(walk.answeredIds()).toEqual([1, 71, 1, 81, 82, 82]);
    expect(walk.currentId()).toBe(2);
  });
});

describe('edit of an earlier answer', () => {
  async function walkWithSevenAnswers() {
    const entries = [1, 2, 3, 4, 5, 6, 7, 8].map(question);
    const walk = walkForTests(entries, { messagesAfter: [2, 4, 6] });
    await walk.traverser.startAsync(now);
    await walk.answer(...['a', 'b', 'c', 'd', 'e', 'f', 'g'].map(text));
    walk.sent();
    return walk;
  }

  it('goes back without a word and proposes the later answers again', async () => {
    const walk = await walkWithSevenAnswers();
    await walk.traverser.rewindAsync(3, now, true);

    expect(walk.sent()).toEqual([]);
    expect(walk.currentId()).toBe(4);
    expect(walk.answeredIds()).toEqual([1, 2, 3]);
    expect(walk.proposedIds()).toEqual([3, 4, 5, 6]);
    expect(walk.traverser.getProposedAnswer()).toEqual(text('d'));
    expect(walk.operationIds()).toEqual([1]);

    await walk.answer(text('d'));
    expect(walk.sent()).toEqual(['entered 3 as before', 'ready for 5']);
    expect(walk.proposedIds()).toEqual([4, 5, 6]);
  });

  it('withdraws the later answers once another one is given', async () => {
    const walk = await walkWithSevenAnswers();
    await walk.traverser.rewindAsync(3, now, true);
    await walk.answer(text('other'));

    expect(walk.sent()).toEqual(['removed 4', 'removed 5', 'removed 6', 'entered 3', 'ready for 5']);
    expect(walk.proposedIds()).toEqual([]);

    await walk.traverser.undoRewindAsync(now);
    expect(walk.answeredIds()).toEqual([1, 2, 3, 4]);
    expect(walk.operationIds()).toEqual([1, 3]);
  });

  it('undoes the edit with all that the answers had queued', async () => {
    const walk = await walkWithSevenAnswers();
    await walk.traverser.rewindAsync(5, now, true);
    await walk.traverser.rewindAsync(1, now, true);
    expect(walk.proposedIds()).toEqual([1, 2, 3, 4, 5, 6]);
    expect(walk.operationIds()).toEqual([]);
    await walk.answer(text('b'));
    await walk.traverser.undoRewindAsync(now);

    // The observers have dropped the later answers since the first one was reported, so they hear of them again.
    const announced = [1, 2, 3, 4, 5, 6].map((id) => `entered ${id} as before`);
    expect(walk.sent()).toEqual([announced[0], 'ready for 3', ...announced.slice(1)]);
    expect(walk.answeredIds()).toEqual([1, 2, 3, 4, 5, 6, 7]);
    expect(walk.proposedIds()).toEqual([]);
    expect(walk.operationIds()).toEqual([1, 3, 5]);
    expect(walk.currentId()).toBe(8);
  });

  it('says nothing when the driver has only looked back', async () => {
    const walk = await walkWithSevenAnswers();
    await walk.traverser.rewindAsync(1, now, true);
    await walk.answer(text('b'));
    await walk.traverser.undoRewindAsync(now);
    walk.sent();

    await walk.traverser.rewindAsync(1, now, true);
    await walk.traverser.undoRewindAsync(now);
    expect(walk.sent()).toEqual([]);
  });

  it('announces proposals that are older than the process when it undoes their rewind', async () => {
    const before = await walkWithSevenAnswers();
    await before.traverser.rewindAsync(4, now, true);
    await before.answer(text('e'));
    const [feedbacks = [], proposals] = [
      before.traverser.getFeedbackArray(),
      before.traverser.getProposalArray(),
    ];

    const walk = walkForTests([1, 2, 3, 4, 5, 6, 7, 8].map(question));
    await walk.traverser.restoreAsync(feedbacks, proposals);
    expect(walk.sent()).toEqual([]);
    await walk.traverser.undoRewindAsync(now);
    expect(walk.sent()).toEqual(['entered 5 as before', 'entered 6 as before']);
  });

  it('forgets the earlier proposals when it is asked to', async () => {
    const walk = await walkWithSevenAnswers();
    await walk.traverser.rewindAsync(4, now, true);
    await walk.traverser.rewindAsync(2, now, false);

    expect(walk.proposedIds()).toEqual([2, 3]);
    expect(walk.sent()).toEqual([]);
  });

  it('repeats the earlier answer of an automatic entry instead of a fresh one', async () => {
    let buffer = 0;
    const walk = walkForTests([question(1), question(2), question(3)], {
      automaticAnswers: {
        2: () => {
          buffer += 1;
          return text(`buffer ${buffer}`);
        },
      },
    });
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'));
    await walk.traverser.rewindAsync(0, now, true);
    walk.sent();
    await walk.answer(text('a'));

    expect(walk.sent()).toEqual(['entered 0 as before', 'entered 1 as before', 'ready for 3']);
    expect(buffer).toBe(2);
    expect(walk.traverser.getFeedbackArray()?.[1]?.entryData).toEqual(text('buffer 1'));
  });

  it('asks a question again although the answer to it could be taken from a buffer by now', async () => {
    let remembered: SelectedChoice | undefined;
    const walk = walkForTests([question(1), choice(2, [{}, {}]), choice(3, [{}, {}]), question(4)], {
      automaticAnswers: { 2: () => remembered, 3: () => remembered },
    });
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'), new SelectedChoice(0), new SelectedChoice(1));
    remembered = new SelectedChoice(0, true);

    await walk.traverser.rewindAsync(1, now, true);
    expect(walk.currentId()).toBe(2);
    await walk.answer(new SelectedChoice(0));
    expect(walk.currentId()).toBe(4);
    expect(walk.traverser.getFeedbackArray()?.[2]?.entryData).toEqual(new SelectedChoice(1));
  });

  it('passes over a question that has no option left, also when the driver goes back to it', async () => {
    let optionsLeft = true;
    const walk = walkForTests([recursiveVariableChoice(1, [{}]), question(2)], {
      automaticAnswers: { 1: () => (optionsLeft ? undefined : new EmptyData(true)) },
    });
    await walk.traverser.startAsync(now);
    optionsLeft = false;
    await walk.answer(new SelectedChoice(0));
    await walk.traverser.rewindAsync(0, now, true);
    expect(walk.currentId()).toBe(2);
  });

  it('never gives an entry the earlier answer of another one', async () => {
    let optionsLeft = true;
    const walk = walkForTests([question(1), recursiveVariableChoice(2, [{}]), automatic(3), question(4)], {
      automaticAnswers: { 2: () => (optionsLeft ? undefined : new EmptyData(true)) },
    });
    await walk.traverser.startAsync(now);
    await walk.answer(text('a'), new SelectedChoice(0));
    optionsLeft = false;
    await walk.answer(new SelectedChoice(0));
    expect(walk.answeredIds()).toEqual([1, 2, 2, 3]);

    await walk.traverser.rewindAsync(0, now, true);
    walk.sent();
    await walk.answer(text('a'));

    expect(walk.sent()).toEqual([
      'entered 0 as before',
      'entered 1 as before',
      'removed 3',
      'entered 2',
      'ready for 4',
    ]);
    expect(walk.traverser.getFeedbackArray()?.[2]).toMatchObject({
      entry: { id: 3 },
      entryData: new EmptyData(true),
    });
  });

  it('does nothing before the path was started', async () => {
    const walk = walkForTests([question(1)]);
    await walk.traverser.rewindAsync(0, now, true);

    expect(walk.traverser.getFeedbackArray()).toBeUndefined();
    expect(walk.currentId()).toBeUndefined();
  });
});

describe('restore', () => {
  const entries = () => [question(1), automatic(2), question(3), question(4), question(5)];

  it('replays the answers in their order and says nothing', async () => {
    const before = walkForTests(entries(), { messagesAfter: [1] });
    await before.traverser.startAsync(now);
    await before.answer(text('a'), text('b'));
    const [first, second, third] = before.traverser.getFeedbackArray() ?? [];
    if (!first || !second || !third) throw new Error('Three answers were expected');

    const walk = walkForTests(entries(), { messagesAfter: [1] });
    await walk.traverser.restoreAsync(
      [third, first, second],
      [],
      before.traverser.getOnQuestionPathCompleteOperations(),
    );

    expect(walk.sent()).toEqual([]);
    expect(walk.answeredIds()).toEqual([1, 2, 3]);
    expect(walk.operationIds()).toEqual([0]);
    expect(walk.currentId()).toBe(4);
    await walk.answer(text('c'));
    expect(walk.sent()).toEqual(['entered 3', 'ready for 5']);
  });

  it('announces the next question when it answered something by itself', async () => {
    const before = walkForTests([question(1), question(2), question(3)]);
    await before.traverser.startAsync(now);
    await before.answer(text('a'));

    const walk = walkForTests([question(1), automatic(2), question(3)]);
    await walk.traverser.restoreAsync(before.traverser.getFeedbackArray() ?? []);

    expect(walk.sent()).toEqual(['entered 1', 'ready for 3']);
  });

  it.each([
    {
      name: 'another entry',
      path: [question(1), question(9)],
      message: 'Could not restore the entry feedback. Entry id mismatch; expected 9, got 2.',
    },
    {
      name: 'no entry',
      path: [question(1)],
      message: 'Could not restore the entry feedback. No question is left for the answer to entry 2.',
    },
  ])('refuses an answer when the path has $name in its place', async ({ path, message }) => {
    const before = walkForTests([question(1), question(2)]);
    await before.traverser.startAsync(now);
    await before.answer(text('a'), text('b'));

    const walk = walkForTests(path);
    await expect(walk.traverser.restoreAsync(before.traverser.getFeedbackArray() ?? [])).rejects.toThrow(
      message,
    );
    expect(walk.answeredIds()).toEqual([1]);
  });

  it('finds its way through a loop whose options are gone since', async () => {
    let optionsLeft = 2;
    const walk = walkForTests([recursiveVariableChoice(1, [{ opens: 7 }]), question(2), question(3)], {
      subPaths: { 7: [question(71)] },
      automaticAnswers: { 1: () => (optionsLeft > 0 ? undefined : new EmptyData(true)) },
    });
    await walk.traverser.startAsync(now);
    while (optionsLeft > 0) {
      await walk.answer(new SelectedChoice(0));
      optionsLeft -= 1;
      await walk.answer(text('done'));
    }
    await walk.answer(text('a'));
    expect(walk.answeredIds()).toEqual([1, 71, 1, 71, 2]);

    await walk.traverser.rewindAsync(3, now, true);
    expect(walk.currentId()).toBe(71);
    await walk.traverser.undoRewindAsync(now);
    expect(walk.answeredIds()).toEqual([1, 71, 1, 71, 2]);
    expect(walk.currentId()).toBe(3);
  });

  it.each([
    { items: 'jobs', Entry: SetJobEntry, Answer: SelectedJob },
    { items: 'products', Entry: SetProductEntry, Answer: SelectedProduct },
  ])('finds its way past a selection of $items that has grown since', async ({ Entry, Answer }) => {
    const selection = Object.assign(new Entry(1), { isRecursive: true });
    const selectableIds = [7, 9];
    const walk = walkForTests([selection, question(2), question(3)], {
      planningContext: place,
      selectableIds,
    });
    await walk.traverser.startAsync(now);
    await walk.answer(new Answer(7, '', ''), new Answer(9, '', ''), text('a'));
    selectableIds.push(11);

    await walk.traverser.rewindAsync(2, now, true);
    expect(walk.currentId()).toBe(2);
    await walk.traverser.undoRewindAsync(now);
    expect(walk.currentId()).toBe(3);

    await walk.traverser.rewindAsync(1, now, false);
    await walk.answer(new Answer(9, '', ''));
    expect(walk.currentId()).toBe(1);
  });
});

describe('end of the path', () => {
  it.each([
    {
      reason: QuestionPathCompletedReason.Closed,
      sent: ['operations of 0,2', 'completed: Closed'],
      operationsLeft: [],
    },
    {
      reason: QuestionPathCompletedReason.ClosedAutomatically,
      sent: ['operations of 0,2', 'completed: ClosedAutomatically'],
      operationsLeft: [],
    },
    {
      reason: QuestionPathCompletedReason.Canceled,
      sent: ['canceled 0,1,2', 'canceled 3,4', 'completed: Canceled'],
      operationsLeft: [0, 2],
    },
  ])('says $sent', async ({ reason, sent, operationsLeft }) => {
    const walk = walkForTests([1, 2, 3, 4, 5].map(question), { messagesAfter: [1, 3, 5] });
    await walk.traverser.startAsync(now);
    await walk.answer(...['a', 'b', 'c', 'd', 'e'].map(text));
    await walk.traverser.rewindAsync(3, now, true);
    walk.sent();

    await walk.traverser.completeAsync(reason);

    expect(walk.sent()).toEqual(sent);
    expect(walk.operationIds()).toEqual(operationsLeft);
  });

  it('names only the end when nothing was answered', async () => {
    const walk = walkForTests([question(1)]);
    await walk.traverser.completeAsync(QuestionPathCompletedReason.Closed);
    await walk.traverser.completeAsync(QuestionPathCompletedReason.Canceled);

    expect(walk.sent()).toEqual(['completed: Closed', 'completed: Canceled']);
  });

  it('closes the path when an entry ends it, with the work that the same answer queued', async () => {
    const walk = walkForTests([question(1), new SetNextQuestionPathEntry(2), question(3)], {
      automaticAnswers: { 2: () => new CancelCurrentQuestionPath(true) },
      messagesAfter: [2],
    });
    await walk.traverser.startAsync(now);
    walk.sent();
    await walk.answer(text('a'));

    expect(walk.sent()).toEqual([
      'entered 0',
      'entered 1',
      'operations of 1',
      'completed: Closed',
      'ready for nothing',
    ]);
    expect(walk.currentId()).toBeUndefined();
  });
});
