import type { Translate } from 'component-kit/i18n/TranslateContext';
import { FixedActionId } from '@/core/activity/FixedActionId';
import type { RootState } from '@/core/store/storeTypes';
import { serverText } from '@/questionpath/serverText';
import type { ActionState } from '@/questionpath/state/QuestionPathState';

const loginActions: readonly (number | undefined)[] = [
  FixedActionId.StartNewDriver,
  FixedActionId.StartSameDriver,
  FixedActionId.EndDriver,
];

/** Whether the path has the questions that begin or end a shift. The driver can neither save nor discard them. */
export const isLoginWorkflow = ({ currentAction }: Pick<ActionState, 'currentAction'>): boolean =>
  loginActions.includes(currentAction?.fixedActionId);

/** The title of the app bar: the name of the workflow, or of the view that the question has opened. */
export function getPathTitle(
  t: Translate,
  path: Pick<ActionState, 'currentAction'>,
  { auth, planning, questionPath }: RootState,
): string {
  const { currentAction } = path;
  if (isLoginWorkflow(path)) {
    const name = getFormattedUserName(auth.user?.nickname);
    return currentAction?.fixedActionId === FixedActionId.EndDriver
      ? `${t('questionPath.appBar.signout', 'Sign out')} - ${name}`
      : `${t('questionPath.appBar.signin', 'Sign in')} - ${name}`;
  }
  if (questionPath.isDocumentType) return t('questionPath.appBar.DocumentType', 'Document type');
  if (questionPath.allowBack) return questionPath.title ?? '';
  const { Displaytext } = planning.selectedPlanItem;
  return `${serverText(currentAction?.textId) ?? ''} ${Displaytext ? ` - ${Displaytext}` : ''}`;
}

/** "john.doe" is shown as "John Doe ", with a blank after each part. */
export function getFormattedUserName(name: string | undefined): string {
  if (!name) return '';
  return name
    .split('.')
    .map((part) => `${part.charAt(0).toUpperCase()}${part.slice(1)} `)
    .join('');
}
