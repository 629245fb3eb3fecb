import { Dialog } from 'component-kit/basics/Dialog';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { DialogActions } from 'component-kit/layout/DialogActions';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { signOutByForce } from '../core/signin/signOutByForce';
import { ProfileActions } from '../core/signin/state/profileActions';
import { useTexts } from '../core/startup/useTexts';
import type { AppDispatch } from '../core/store/AppStore';
import type { RootState } from '../core/store/RootState';
import { useSignOut } from './useSignOut';

/** Holds the driver back at a sign-out until everything is sent, or until the driver has had enough of waiting. */
export function SignoutQueueDialog() {
  const { isSendingQueueRequest, isErrorInSendingQueueRequest } = useSelector(
    ({ profile }: RootState) => profile,
  );
  useSignOut();
  if (!isSendingQueueRequest) return null;
  return (
    <Dialog testID="signoutQueueDialog" containerStyle={styles.dialog}>
      {isErrorInSendingQueueRequest ? <Failed /> : <Sending />}
    </Dialog>
  );
}

function Sending() {
  const t = useTexts();
  const { colors } = useTheme();
  const { main, activeOutlined } = colors.palette.primary;
  const share = useSelector(({ profile }: RootState) =>
    Math.round(100 * Math.min(1, Number(profile.queueRequestProgress))),
  );
  return (
    <>
      <Message
        title={t('signOut.signingOut', 'Signing out')}
        message={t(
          'signOut.QueueProcessingMessage',
          'Your last entries are being sent. Keep the app open until you are signed out.',
        )}
      />
      <View style={styles.progress}>
        <View
          role="progressbar"
          aria-valuenow={share}
          style={[styles.track, { backgroundColor: activeOutlined }]}
        >
          <View style={[styles.bar, { backgroundColor: main, width: `${share}%` }]} />
        </View>
        <Typography style={[styles.share, { color: colors.palette.text.secondary }]}>
          {share}
          {t('signOut.percentageCompleted', '% completed')}
        </Typography>
      </View>
    </>
  );
}

function Failed() {
  const t = useTexts();
  const dispatch = useDispatch<AppDispatch>();
  return (
    <>
      <Message
        title={t('signOut.signingOutError', 'Signing out - Error')}
        message={t(
          'signOut.QueueFailureMessage',
          'Not everything has been sent yet. Check your connection and try again. If you sign out now, the rest is sent when you next sign in on this device.',
        )}
      />
      <DialogActions
        altAction={t('signOut.Force_sign_out', 'Sign out now')}
        altActionTestId="ForceSignOutActButton"
        onAltAction={() => dispatch(signOutByForce())}
        action={t('signOut.Try_again', 'Try again')}
        actionTestId="TryAgainActButton"
        onAction={() => dispatch(ProfileActions.onTryAgain())}
      />
    </>
  );
}

function Message({ title, message }: { title: string; message: string }) {
  const { primary, text } = useTheme().colors.palette;
  return (
    <>
      <Typography variant="h6" style={[styles.title, { color: primary.main }]}>
        {title}
      </Typography>
      <Divider />
      <Typography variant="body1" style={[styles.message, { color: text.primary }]}>
        {message}
      </Typography>
    </>
  );
}

const styles = StyleSheet.create({
  dialog: { width: 328, maxWidth: '90%', borderRadius: 4 },
  title: { margin: 16 },
  message: { margin: 16 },
  progress: { marginHorizontal: 16, marginBottom: 16, gap: 8 },
  track: { height: 4 },
  bar: { height: 4 },
  share: { alignSelf: 'flex-end', fontSize: 12, lineHeight: 16 },
});
