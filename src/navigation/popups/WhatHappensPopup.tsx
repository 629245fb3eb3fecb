import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { MessageDialog } from '../../core/screens/MessageDialog';
import type { ReminderProps } from './ReminderProps';

/** The vehicle has come to a standstill, and the driver has not said why. */
export function WhatHappensPopup({ open, onClose, onDismiss, onAccept }: ReminderProps) {
  const t = useTranslate();
  return (
    <MessageDialog
      open={open}
      title={t('questionPath.whatHappensPopup.titleActivityUnknown', 'Activity unknown')}
      closeButtonTestId="whatHappensPopupCloseBtn"
      onClose={onClose}
      message={t(
        'questionPath.whatHappensPopup.bodyStandstillDetected',
        "Standstill detected. What's happening? Please select a new activity.",
      )}
      action={t('questionPath.whatHappensPopup.actionGotoActivities', 'Go to activities')}
      actionTestId="whatHappensGoToActButton"
      onAction={onAccept}
      altAction={t('questionPath.whatHappensPopup.actionCancel', 'Cancel')}
      altActionTestId="whatHappensCancelButton"
      onAltAction={onDismiss}
    />
  );
}
