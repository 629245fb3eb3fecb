import type { ActionType, QuestionPathTraverser } from 'questionpath';
import type { RootState } from '../../core/store/RootState';
import { getActionTypeName } from '../state/getActionTypeName';

/** A path that was interrupted before its first answer left nothing to rebuild it from: it begins again. */
export async function beginAfterRestart(
  traverser: QuestionPathTraverser,
  actionType: ActionType,
  getState: () => RootState,
): Promise<void> {
  if (traverser.getFeedbackArray()) return;
  const { currentActionTime } = getState().questionPath[getActionTypeName(actionType)];
  await traverser.startAsync(currentActionTime?.getTime() ?? Date.now());
}
