import { Link } from 'component-kit/basics/Link';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { PageIds } from '@/core/pages/PageIds';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { beginLogout } from '@/signin/signout/beginLogout';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { clearRefreshToken } from '@/signin/tokens/refreshToken';
import { LanguageButton } from './LanguageButton';

/** The footer of a page on the way into the app and out of it, if that page has one. */
export function LoginFooter({ pageId }: { pageId: number }) {
  const { paper } = useTheme().colors.palette.background;
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  const footer = footerOf(pageId, isTablet);
  if (!footer) return null;
  const look = isTablet ? [styles.panel, { backgroundColor: paper }] : styles.onPhone;
  return <View style={look}>{footer}</View>;
}

function footerOf(pageId: number, isTablet: boolean): ReactNode {
  if (pageId === PageIds.Login) return <LanguageButton />;
  if (pageId === PageIds.LinkVehicle) return isTablet ? undefined : <SignOutLink />;
  return pageId === PageIds.ForceLogout ? <WayBack isAlwaysOpen={isTablet} /> : undefined;
}

function SignOutLink() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  return (
    <Link testID="signOutLink" onClick={() => void dispatch(beginLogout())}>
      {t('vehicleLinkPage.sign_out_button_title', 'Sign out')}
    </Link>
  );
}

/**
 * The link back to the sign-in page. On a phone it appears when everything is sent, or when nothing can be sent: after a
 * night nobody may renew the tokens of this session, and the rest waits until the driver signs in again.
 */
function WayBack({ isAlwaysOpen }: { isAlwaysOpen: boolean }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isSending = useSelector(
    ({ bffReducer }: RootState) =>
      bffReducer.hasDueMessages && bffReducer.connectionState !== bffConnectionStates.noBFFConnection,
  );
  if (isSending && !isAlwaysOpen) {
    return <Typography>{t('login.sendingAllData', 'Sending all data...')}</Typography>;
  }
  const leave = () => {
    dispatch({ type: auth0ActionTypes.logout } satisfies AuthAction);
    void tryStep('removing the refresh token', clearRefreshToken);
  };
  return (
    <Link testID="goToSignIn" onClick={leave}>
      {t('login.goToSignIn', 'Go to Sign in')}
    </Link>
  );
}

const styles = StyleSheet.create({
  onPhone: { padding: 16 },
  panel: { margin: 24 },
});
