import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { queryClient } from '../../queries/queryClient';
import { useTexts } from '../../startup/useTexts';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { logout } from '../logout';
import { LoginTemplate } from './LoginTemplate';
import { useUnfinishedLogout } from './useUnfinishedLogout';

/** Finishes a sign-out that has begun: sends what waits, then ends the session. */
export function LogoutPage() {
  const t = useTexts();
  const dispatch = useDispatch<AppDispatch>();
  const isLarge = useSelector(({ device }: RootState) => device.size === 'large');
  const { status, retry } = useUnfinishedLogout();
  const texts = {
    sending: () => t('logout.sendingQueue', 'Sending queue...'),
    noNetwork: () =>
      t('logout.noNetwork', 'Your device does not have network connection, please check your settings'),
    failed: () => t('logout.sendingFailed', 'Sending messages failed, press retry to try again'),
  };
  const leave = () => {
    void dispatch(logout());
    queryClient.clear();
  };
  return (
    <LoginTemplate>
      <View style={[styles.content, isLarge && styles.narrow]}>
        <Typography style={styles.heading}>Logout screen</Typography>
        <Typography>
          {t('logout.stillMessagesInQueue', 'There are still messages in the message queue.')}
        </Typography>
        <View testID="logoutStatus" accessibilityLiveRegion="polite">
          <Typography>{texts[status]()}</Typography>
        </View>
        <Button testID="retrySending" size="large" disabled={status === 'sending'} onPress={retry}>
          {t('logout.retrySendingButton', 'Retry sending queue...')}
        </Button>
        <Button testID="logoutAnyway" size="large" variant="outlined" onPress={leave}>
          {t('logout.logoutAnyway', 'Logout anyway')}
        </Button>
      </View>
    </LoginTemplate>
  );
}

const styles = StyleSheet.create({
  content: { gap: 16 },
  // With the margins of the frame.
  narrow: { marginHorizontal: 26 },
  heading: { fontSize: 20, lineHeight: 28, fontWeight: 'bold' },
});
