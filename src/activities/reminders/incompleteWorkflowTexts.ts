import type { Translate } from 'component-kit/i18n/TranslateContext';

/**
 * The texts of the reminder about an unfinished workflow. While the driver drives, it offers no way to the workflow.
 */
export function incompleteWorkflowTexts(t: Translate, isDriving: boolean, workflowName: string) {
  const message = isDriving
    ? t(
        'questionPath.incompleteWorkflowPopup.bodyWhileDriving',
        'You are driving, but the workflow {{workflowName}} is not finished. Stop where it is safe and finish it first.',
        { workflowName },
      )
    : t(
        'questionPath.incompleteWorkflowPopup.bodyWhileNotDriving',
        'The workflow {{workflowName}} is not finished yet. Do you want to go on with it?',
        { workflowName },
      );
  return {
    title: t('questionPath.incompleteWorkflowPopup.title', 'Workflow incomplete'),
    message,
    gotIt: t('questionPath.incompleteWorkflowPopup.actionGotIt', 'Got it!'),
    gotoWorkflow: t('questionPath.incompleteWorkflowPopup.actionGotoWorkflow', 'Go to workflow'),
    cancel: t('questionPath.incompleteWorkflowPopup.actionCancel', 'Cancel'),
  };
}
