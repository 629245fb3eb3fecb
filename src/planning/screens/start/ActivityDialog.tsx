import { Typography } from 'component-kit/basics/Typography';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { StyleSheet } from 'react-native';
import { MessageDialog } from '@/core/screens/MessageDialog';

interface Subject {
  /** The name of the trip or the activity. */
  activityName?: string;
  isTrip?: boolean;
  /** True if the trip is to be started, false if it is to be stopped. */
  startTripDialog?: boolean;
}

interface ActivityDialogProps extends Subject {
  open: boolean;
  onAccept: () => void;
  /** Called by the cross and by "Cancel". */
  onClose: () => void;
}

/** Asks the driver before a trip is started or stopped, and before the activity of a place is started. */
export function ActivityDialog({ open, onAccept, onClose, ...subject }: ActivityDialogProps) {
  const t = useTranslate();
  const [title, message] = getTexts(subject, t);
  return (
    <MessageDialog
      testID="ActivityDialogMainView"
      titleTestId="ActivityDialogTitle"
      open={open}
      title={title}
      onClose={onClose}
      action={title}
      onAction={onAccept}
      altAction={t('planningPage.workflow.dialog.actionCancel', 'Cancel')}
      onAltAction={onClose}
    >
      <Typography testID="ActivityDialogMessage" variant="body1" style={styles.message}>
        {message}
      </Typography>
    </MessageDialog>
  );
}

function getTexts(
  { activityName: name = '', isTrip, startTripDialog }: Subject,
  t: Translate,
): [string, string] {
  if (!isTrip) {
    return [
      t('planningPage.workflow.dialog.titleStartActivity', 'Start activity'),
      t(
        'planningPage.workflow.dialog.checkToStartActivity',
        'Are you sure you want to start the activity {{name}}',
        { name },
      ),
    ];
  }
  if (startTripDialog) {
    return [
      t('planningPage.workflow.dialog.titleStartTrip', 'Start trip'),
      t('planningPage.workflow.dialog.startTripDialogMessage', "Are you sure you want to start '{{name}}'", {
        name,
      }),
    ];
  }
  return [
    t('planningPage.workflow.dialog.titleStopTrip', 'Stop trip'),
    t('planningPage.workflow.dialog.stopTripDialogMessage', "Are you sure you want to stop '{{name}}'", {
      name,
    }),
  ];
}

const styles = StyleSheet.create({ message: { margin: 16 } });
