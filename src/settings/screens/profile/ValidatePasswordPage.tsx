import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { TextField } from 'component-kit/inputs/TextField';
import { useLayoutEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { settingActions } from '@/core/device/state/settingActions';
import type { PageProps } from '@/core/pages/pageRegistry';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { hideKeyboard } from '@/platform/input/keyboard';
import { validatePassword } from '@/signin/password/validatePassword';
import { SettingPage, settingStyles } from '../settingParts';

/** Asks for the present password. If it is right, the page for a new password replaces the main screen. */
export function ValidatePasswordPage({ navigation }: PageProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const name = useSelector(({ auth }: RootState) => auth.user?.name);
  const status = useSelector(({ setting }: RootState) => setting.validatePasswordStatus);
  const [password, setPassword] = useState('');
  const [isMissing, setMissing] = useState(false);
  const [isAsking, setAsking] = useState(false);

  useLayoutEffect(() => void dispatch(settingActions.validatePassword(false)), [dispatch]);

  const type = (text: string) => {
    setPassword(text);
    setMissing(false);
    if (status) dispatch(settingActions.validatePassword(false));
  };
  const next = async () => {
    if (!password) return setMissing(true);
    if (isAsking) return;
    setAsking(true);
    await dispatch(validatePassword(password));
    setAsking(false);
  };
  const cancel = () => {
    hideKeyboard();
    navigation.goBack();
  };

  let error: string | undefined;
  if (isMissing) error = t('setting.validatePassword.enterPasswordError', 'Enter a password');
  else if (status === 'fail') error = t('validatePasswordPage.notCorrect', 'The password is not correct');
  else if (status === 'noAnswer') {
    error = t(
      'selectVehicle.AutomaticSignoutDescriptions',
      'Connection to server lost. We will be right back.',
    );
  }
  return (
    <SettingPage
      navigation={navigation}
      title={t('password.title', 'Change password')}
      onGoBack={hideKeyboard}
    >
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <Typography variant="h5">
          {t('setting.updatePasswordMessage', 'Hi {{name}}, change your password here.', { name })}
        </Typography>
        <Typography>
          {t('validatePasswordPage.helpText', "To continue, first verify that it's you.")}
        </Typography>
        <TextField
          testID="presentPassword"
          type="password"
          autoFocus
          label={t('validatePasswordPage.passwordTitle', 'Enter your Password')}
          value={password}
          onChangeText={type}
          onSubmitEditing={next}
          error={Boolean(error)}
          helperText={error}
        />
      </ScrollView>
      <Divider />
      <View style={settingStyles.buttons}>
        <Button variant="outlined" width="auto" onPress={cancel}>
          {t('questionPath.question.cancel', 'Cancel')}
        </Button>
        <Button testID="validatePassword" width="auto" loading={isAsking} onPress={next}>
          {t('questionPath.actionBar.next', 'Next')}
        </Button>
      </View>
    </SettingPage>
  );
}

const styles = StyleSheet.create({ form: { gap: 16, padding: 16, maxWidth: 600 } });
