import { Divider } from 'component-kit/basics/Divider';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ScrollView, StyleSheet } from 'react-native';
import { SignOutCountdown, useSignOutChoice } from './SignOutCountdown';

/** On a tablet, asks the driver to leave his vehicle to another driver. Covers any page. */
export function AutomaticSignoutDialog({ open }: { open: boolean }) {
  const t = useTranslate();
  const { approve, deny, endOfTime } = useSignOutChoice();
  if (!open) return null;
  return (
    <Dialog containerStyle={styles.dialog}>
      <DialogTitle title={t('automaticSignout.dialogtitle', 'Automatic sign out')} leftIcon={false} />
      <Divider />
      <ScrollView style={styles.content}>
        <SignOutCountdown onComplete={endOfTime} />
      </ScrollView>
      <DialogActions
        altAction={t('automaticSignout.denyButtonText', 'Deny sign out')}
        onAltAction={deny}
        action={t('automaticSignout.approveButtonText', 'Approve sign out')}
        onAction={approve}
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({ dialog: { width: '70%' }, content: { flexGrow: 0 } });
