/*
 * Tests what the kinds of answer have in common: their stored number, their dispatch to a visitor
 * and their comparison. One list with an answer of each kind drives the dispatch test and the test
 * of the numeric visitor. The comparison test has its own table of pairs, since equality differs
 * from kind to kind.
 */
import { describe, expect, it, vi } from 'vitest';
import { EntryDataType } from '../enumerations/EntryDataType';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { PlanningContextProxy } from '../values/PlanningContextProxy';
import { CancelCurrentQuestionPath } from './CancelCurrentQuestionPath';
import { DocumentData } from './DocumentData';
import { DoubleNumericData } from './DoubleNumericData';
import { EmptyData } from './EmptyData';
import type { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';
import { ExtraInfoData } from './ExtraInfoData';
import { FormattedTextData } from './FormattedTextData';
import { HiddenStringData } from './HiddenStringData';
import { IntNumericData } from './IntNumericData';
import { JumpData } from './JumpData';
import { LinkClickedData } from './LinkClickedData';
import { NfcScanData } from './NfcScanData';
import { PalletData } from './PalletData';
import { PictureEditData } from './PictureEditData';
import { ProblemData } from './ProblemData';
import { ScanData } from './ScanData';
import { SelectedChoice } from './SelectedChoice';
import { SelectedJob } from './SelectedJob';
import { SelectedProduct } from './SelectedProduct';
import { SetPictureData } from './SetPictureData';
import { SignatureData } from './SignatureData';
import { StcData } from './StcData';
import { StringData } from './StringData';
import { NumericDataVisitor } from './singleKindVisitors';
import { TrailerSelection } from './TrailerSelection';

/**
 * Makes a new object on each call, so a pair with `place(1)` twice tests comparison by content and
 * not by identity.
 */
const place = (id: number) => new PlanningContextProxy(id, PlanningLevelType.Place);
/**
 * Kept in a constant so that one case can compare the very same object with itself.
 */
const signature = new SignatureData('Ann', 5, true, 'signature.png', 'ann@example.com', false, '');

/** One answer of each kind, in the order of their numbers. */
const answers: EntryData[] = [
  new EmptyData(false),
  new FormattedTextData(false),
  new JumpData(true),
  new IntNumericData(1, false),
  new DoubleNumericData(1.5, false),
  new SelectedChoice(1, false),
  new StringData('text', false),
  new TrailerSelection('T1', false, false),
  new HiddenStringData('text', true),
  new SelectedJob(7, 'Job', ''),
  new SelectedProduct(9, 'Product', ''),
  signature,
  new SetPictureData([1], undefined),
  new ExtraInfoData(['a'], false, false),
  new ProblemData(['a'], false, false),
  new DocumentData(1, '', 'session', 0, 'CMR'),
  new PalletData(1, 2, false),
  new ScanData(1, 2, 3, false),
  new LinkClickedData(['a'], 'Links', false),
  new StcData(place(1), 'Place'),
  new CancelCurrentQuestionPath(true),
  new NfcScanData('tag', 1, false),
  new PictureEditData('session'),
];

describe('answers', () => {
  // The position in the list is the expected number: `DocumentData` stands at index 15, so its
  // type must be 15. A new kind therefore has to be placed at its own number.
  it('have the numbers under which they are stored, and lead to the visit of their kind', () => {
    for (const [index, answer] of answers.entries()) {
      const promise = Promise.resolve();
      // Returns one known promise, so the `toBe` check below proves that `acceptAsync` passes on
      // the visitor's own promise. An `async` method would wrap it in a new one and fail.
      const visited = vi.fn((_operation: string, _data: EntryData) => promise);
      // The proxy answers each property name with a function that records the name and the data.
      // No visitor with all the visits is needed, and a wrong name shows up in the recorded calls.
      const visitor = new Proxy({}, { get: (_, name) => (data: EntryData) => visited(String(name), data) });
      // The expected visit follows from the class name, as in `visitJumpData`. `SetPictureData` is
      // the exception, because its visit is called `visitPictureData`.
      const operation = `visit${answer.constructor.name}`.replace('visitSetPictureData', 'visitPictureData');

      answer.accept(visitor as EntryDataVisitor);

      expect(answer.acceptAsync(visitor as EntryDataVisitorAsync)).toBe(promise);
      // The order is fixed: `accept` ran first, and `acceptAsync` ran inside the expectation
      // above.
      expect(visited.mock.calls).toEqual([
        [operation, answer],
        [`${operation}Async`, answer],
      ]);
      expect(answer.type).toBe(index);
    }
    // Leaving out kinds at the end of the list would keep the other indexes right, so the last one
    // is pinned here.
    expect(answers.at(-1)?.type).toBe(EntryDataType.EditPicture);
  });

  // Equality is about the value that counts for a kind. Int 5 equals double 5, and jobs with the
  // same id are equal despite other comments. Info messages and cancellations equal whatever they
  // are compared with, while a signature does not even equal itself. Pictures must match in order
  // too, so [1, 2] differs from [2, 1]. Two answers without a planning item are not equal.
  it.each<[string, EntryData, EntryData | undefined, boolean]>([
    [
      'a whole and a broken number of one value',
      new IntNumericData(5, false),
      new DoubleNumericData(5, true),
      true,
    ],
    ['a typed and a hidden text', new StringData('a', false), new HiddenStringData('a', true), true],
    ['texts in other letter case', new StringData('a', false), new StringData('A', false), false],
    ['a text and no answer', new StringData('a', false), undefined, false],
    ['an empty answer and a text', new EmptyData(false), new StringData('', false), false],
    ['an info message and anything', new FormattedTextData(false), new EmptyData(false), true],
    ['a cancellation and anything', new CancelCurrentQuestionPath(true), new EmptyData(false), true],
    ['a signature and itself', signature, signature, false],
    ['one job with two comments', new SelectedJob(7, 'Job', 'a'), new SelectedJob(7, 'Job', 'b'), true],
    ['two products', new SelectedProduct(7, '', ''), new SelectedProduct(8, '', ''), false],
    [
      'links under two titles',
      new LinkClickedData(['a'], 'x', false),
      new LinkClickedData(['a'], 'y', false),
      true,
    ],
    [
      'a link more',
      new LinkClickedData(['a'], 'x', false),
      new LinkClickedData(['a', 'b'], 'x', false),
      false,
    ],
    [
      'pictures without comment',
      new SetPictureData([1, 2], undefined),
      new SetPictureData([1, 2], undefined),
      true,
    ],
    ['pictures, one with comment', new SetPictureData([1], undefined), new SetPictureData([1], 'a'), false],
    ['other pictures', new SetPictureData([1, 2], 'a'), new SetPictureData([2, 1], 'a'), false],
    ['one planning item', new StcData(place(1), 'a'), new StcData(place(1), 'b'), true],
    ['two planning items', new StcData(place(1), 'a'), new StcData(place(2), 'a'), false],
    ['no planning items', new StcData(undefined, 'a'), new StcData(undefined, 'a'), false],
    ['other pallet counts', new PalletData(1, 2, false), new PalletData(1, 3, false), false],
    [
      'one problem, bound to an item or not',
      new ProblemData(['a'], true, false),
      new ProblemData(['a'], false, false),
      false,
    ],
  ])('compare %s', (_, first, second, isEqual) => {
    // The first answer's kind picks the comparison, so the order within a pair matters.
    expect(first.equals(second)).toBe(isEqual);
  });

  it('pass a visitor that waits for another kind', async () => {
    const visited: EntryData[] = [];
    const visit = async (data: EntryData) => {
      visited.push(data);
    };
    // Implements just the three visits that the base demands. The other kinds fall back on
    // inherited visits, which must resolve without doing anything.
    class Visitor extends NumericDataVisitor {
      visitIntNumericDataAsync = visit;
      visitDoubleNumericDataAsync = visit;
      visitEmptyDataAsync = visit;
    }
    // Waiting for each visit in turn keeps the recorded order equal to the order of the list.
    for (const answer of answers) await answer.acceptAsync(new Visitor());

    // Empty comes first because the list is sorted by number, not because the visitor prefers it.
    expect(visited.map((data) => data.type)).toEqual([
      EntryDataType.Empty,
      EntryDataType.IntNumericData,
      EntryDataType.DoubleNumericData,
    ]);
  });
});
