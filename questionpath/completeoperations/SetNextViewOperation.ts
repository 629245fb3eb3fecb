/*
 * Holds the view to open once the path is done, together with the data for it. `acceptAsync` gives
 * the operation to the visitor, which does the switching.
 */
import type { ModuleViewType } from '../enumerations/ModuleViewType';
import type { ModuleViewData } from '../values/entryValues';
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

export class SetNextViewOperation extends OnQuestionPathCompleteOperation {
  /**
   * The array is kept by reference, so later changes by the caller show up in the operation.
   */
  constructor(
    feedbackId: number,
    public viewTypeToLaunch: ModuleViewType,
    public viewData: ModuleViewData[],
  ) {
    super(OnQuestionPathCompleteOperationType.SetNextView, feedbackId);
  }

  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitSetNextViewOperationAsync(this);
  }
}
