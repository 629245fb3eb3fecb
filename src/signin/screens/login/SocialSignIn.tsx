/*
 * Offers buttons for signing in through another service, and renders nothing unless
 * `config.socialLogin` is set. The buttons for Apple and Google dispatch `socialLogin` with the
 * connection to use. No result is awaited here: a failure reaches the driver through the login
 * state, which `useShownSignInError` reads, and closing the page of the service counts as no
 * failure there.
 */
import { Button } from 'component-kit/basics/Button';
import { Image } from 'component-kit/basics/Image';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { appleLogoSmall, googleLogoSmall } from 'component-kit/images/logos';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { createNotImplementedWarning } from '@/core/utils/alerts';
import { socialConnections } from '@/signin/signInTypes';
import { socialLogin } from '@/signin/socialLogin';

/** Signing in with an account of another service, where the configuration offers it. */
export function SocialSignIn() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isOffered = useSelector(({ config }: RootState) => config.socialLogin);
  // Stands after the hooks on purpose: React needs the same hooks in each render, also when the
  // configuration changes while the page is open.
  if (!isOffered) return null;
  return (
    <View style={styles.list}>
      <SocialButton
        icon={<Image source={appleLogoSmall} style={styles.logo} />}
        label={t('login.sign_in_with_apple', 'Sign in with apple')}
        onPress={() => void dispatch(socialLogin(socialConnections.morvesta))}
      />
      <SocialButton
        icon={<Image source={googleLogoSmall} style={styles.logo} />}
        label={t('login.sign_in_with_google', 'Sign in with google')}
        onPress={() => void dispatch(socialLogin(socialConnections.google))}
      />
      <SocialButton
        icon={<Icon>vpn-key</Icon>}
        label={t('login.sign_in_with_single_code', 'Sign in with single use code')}
        onPress={() => createNotImplementedWarning('LoginPage')}
      />
    </View>
  );
}

/**
 * Gives the entries one look; they differ only in icon, label and action.
 */
function SocialButton({ icon, label, onPress }: { icon: ReactNode; label: string; onPress: () => void }) {
  return (
    <Button variant="outlined" size="large" startIcon={icon} onPress={onPress}>
      {label}
    </Button>
  );
}

const styles = StyleSheet.create({ list: { marginTop: 16, gap: 16 }, logo: { width: 24, height: 24 } });
