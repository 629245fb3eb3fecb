/*
 * Runs the same check on every kind of operation that waits for the end of a path. Each row names
 * the operation, its type number and the one visitor method that it must call.
 */
import { expect, it, vi } from 'vitest';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { ModuleViewType } from '../enumerations/ModuleViewType';
import { PlanningContextProxy } from '../values/PlanningContextProxy';
import { CopyBufferToPlanningOperation } from './CopyBufferToPlanningOperation';
import { DelayedTextMessage } from './DelayedTextMessage';
import { NextQuestionPath } from './NextQuestionPath';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';
import { PlanningFinished } from './PlanningFinished';
import { SendDocumentsOperation } from './SendDocumentsOperation';
import { SetNextViewOperation } from './SetNextViewOperation';

// The type numbers are written out instead of taken from the enum: they are stored with a running
// path, so renumbering the enum must fail here. Number 1 has no row because no operation uses it.
it.each([
  { operation: new DelayedTextMessage(3, 'Arrived'), type: 0, visit: 'visitDelayedTextMessageAsync' },
  {
    operation: new PlanningFinished(3, new PlanningContextProxy(1, PlanningLevelType.Place)),
    type: 2,
    visit: 'visitPlanningStatusChangeAsync',
  },
  {
    operation: new SendDocumentsOperation(3, 'session', ''),
    type: 3,
    visit: 'visitSendDocumentsOperationAsync',
  },
  { operation: new NextQuestionPath(3, 40), type: 4, visit: 'visitNextQuestionPathAsync' },
  {
    operation: new SetNextViewOperation(3, ModuleViewType.Default, []),
    type: 5,
    visit: 'visitSetNextViewOperationAsync',
  },
  {
    operation: new CopyBufferToPlanningOperation(3, 1, 2),
    type: 6,
    visit: 'visitCopyBufferToPlanningOperationAsync',
  },
])(
  '$visit runs the operation of type $type and its failure reaches the caller',
  async ({ operation, type, visit }) => {
    // The first call succeeds with a value and the second one fails, which covers both outcomes
    // with one visitor.
    const run = vi.fn().mockResolvedValueOnce('done').mockRejectedValueOnce(new Error('offline'));
    // The visitor has only the expected method, so an operation that called another one would
    // throw a TypeError.
    const visitor = { [visit]: run } as unknown as OnQuestionPathCompleteOperationVisitor;

    expect(operation).toMatchObject({ type, feedbackId: 3 });
    // The visitor's "done" must not come through: `acceptAsync` resolves to nothing.
    await expect(operation.acceptAsync(visitor)).resolves.toBeUndefined();
    await expect(operation.acceptAsync(visitor)).rejects.toThrow('offline');
    expect(run).toHaveBeenCalledWith(operation);
  },
);
