/*
 * Lets the driver type a new password twice, checks it locally and has it changed. `judge` is the
 * one place that decides on the entries: fields call it when left, `save` calls it once more
 * before sending. A refusal by the service comes back through `auth.changePasswordApiError` and is
 * shown like a local error. While the password is not well composed a checklist stands under the
 * field, and a confirmation replaces it once nothing is wrong.
 */
import { Button } from 'component-kit/basics/Button';
import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { type Translate, useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { TextField } from 'component-kit/inputs/TextField';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { changePasswordAuthentication } from '@/signin/password/changePasswordAuthentication';
import { changePasswordAuthFailureState, showLoaderForChangePassword } from '@/signin/state/authActions';
import { validateUserEnvironments } from '@/signin/validateUserEnvironments';

/** The letters A to Z, digits and marks of a plain keyboard, but no blank and no backslash. */
const allowed = /^[!-[\]-~]*$/;
/**
 * Each lookahead searches from the start, so digit and mark may stand anywhere, and the rest
 * demands the length. "Abcdefgh1!" has 10 characters and passes; "Abcdefg1!" has the same kinds
 * but only 9 and fails.
 */
const composition = /^(?=.*\d)(?=.*[!@#$%^&*]).{10,}$/;

/**
 * Both patterns are needed: `allowed` accepts an empty text, and `composition` alone accepts a
 * blank or a letter such as é.
 */
export const isWellComposed = (password: string): boolean =>
  allowed.test(password) && composition.test(password);

/** A driver who has typed a character that is not allowed reads so here: the checklist does not speak of it. */
function compositionProblem(password: string, t: Translate): string {
  const problem = t('password.passwordNotCorrect', 'Password composition not correct.');
  // "Abc" is merely too short and gets the plain sentence. "Abcdefgh 1!" contains a blank, so the
  // reason is added.
  if (allowed.test(password)) return problem;
  const reason = t(
    'password.allowedCharacters',
    'Spaces, characters such as \\ or €, and letters other than A to Z are not allowed.',
  );
  return `${problem} ${reason}`;
}

/**
 * The position is part of the translation key, so a new order here needs the same order in the
 * translations. The texts are the English defaults.
 */
const rules: readonly { text: string; pattern: RegExp }[] = [
  { text: 'At least 10 characters', pattern: /^.{10,}$/s },
  { text: 'A digit', pattern: /[0-9]/ },
  { text: 'A lower-case letter', pattern: /[a-z]/ },
  { text: 'One of ! @ # $ % ^ & *', pattern: /[!@#$%^&*]/ },
  { text: 'An upper-case letter', pattern: /[A-Z]/ },
];

/** The checklist under the new password. */
function checkedRules(password: string, t: Translate): { text: string; isMet: boolean }[] {
  const checked: { text: string; isMet: boolean }[] = [];
  // The translations decide how long the list is: it ends at the first index for which `t` gives
  // no text. A text without a pattern at its index is listed as not met.
  for (let index = 0; ; index += 1) {
    const text = t(`password.validationArray.${index}`, rules[index]?.text ?? '');
    if (!text) return checked;
    checked.push({ text, isMet: rules[index]?.pattern.test(password) ?? false });
  }
}

interface ChangePasswordFormProps {
  /**
   * Called once the new password is accepted, before the environments of the user are validated.
   */
  onSaved: () => void;
  /** Absent while the driver has to choose a new password. */
  onBack?: () => void;
}

export function ChangePasswordForm({ onSaved, onBack }: ChangePasswordFormProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { tokens } = useTheme().colors;
  const user = useSelector(({ auth }: RootState) => auth.user);
  const currentPassword = useSelector(({ auth }: RootState) => auth.userPwd);
  const isSaving = useSelector(({ auth }: RootState) => auth.showPasswordLoader);
  const refusal = useSelector(({ auth }: RootState) => auth.changePasswordApiError);
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [passwordError, setPasswordError] = useState<string>();
  const [isMismatch, setIsMismatch] = useState(false);
  const [isJudged, setIsJudged] = useState(false);
  const passwordField = useRef<TextInputInstance>(null);
  const confirmationField = useRef<TextInputInstance>(null);

  // Puts the cursor into the first field on mount, and back there when the refusal changes.
  // Running on changes only, it shows the same refusal a second time only if the store held
  // another value in between. A refusal that is withdrawn does not clear the error here; typing
  // does.
  useEffect(() => {
    passwordField.current?.focus();
    if (refusal) setPasswordError(refusal);
  }, [refusal]);

  /**
   * Shows what is wrong with the passwords, and tells whether they may be saved. They are compared only with
   * `isMatchTested`, when the driver has typed both.
   */
  const judge = (isMatchTested: boolean): boolean => {
    // From now on the checklist marks rules that are not met as broken; before, they look neutral.
    setIsJudged(true);
    if (!isWellComposed(password)) {
      setPasswordError(compositionProblem(password, t));
      return false;
    }
    // Tested after the composition, so an old password that breaks the rules is reported for its
    // composition. Without a stored password nothing can be equal, and the test passes.
    if (password === currentPassword) {
      setPasswordError(t('password.sameAsPreviousPasswordErr', sameAsBefore));
      return false;
    }
    // Leaving the first field calls this without the comparison, otherwise an empty confirmation
    // would count as a mismatch before the driver got to it. A result of `true` therefore permits
    // saving only when the comparison was asked for.
    if (isMatchTested && password !== confirmation) {
      setIsMismatch(true);
      return false;
    }
    return true;
  };
  const save = async () => {
    // Checked here, since the keyboard reaches the button beneath the progress indicator.
    if (isSaving || !judge(true)) return;
    dispatch(changePasswordAuthFailureState());
    // Raised before the request, so that the guard above stops a second press. The form itself
    // does not lower the flag.
    dispatch(showLoaderForChangePassword(true));
    // When the change fails, the form stays open with its entries, and the effect above shows the
    // refusal.
    if (!(await dispatch(changePasswordAuthentication(password)))) return;
    onSaved();
    // Follows `onSaved`, so the driver is not kept waiting for it. `user` is the one of the render
    // in which the button was pressed.
    if (user) await dispatch(validateUserEnvironments(user));
  };

  const isSecure = isWellComposed(password);
  return (
    <>
      {isSaving && <CircularProgress blockUI description={t('selectVehicle.loadingText', 'Loading...')} />}
      <View style={styles.titleRow}>
        {onBack && (
          <IconButton testID="keepPassword" color="text" onPress={onBack} style={styles.back}>
            <Icon>arrow-back</Icon>
          </IconButton>
        )}
        <Typography variant="h5" style={styles.text}>
          {t('password.title', 'Change password')}
        </Typography>
      </View>
      <Typography style={{ color: tokens.text.secondary }}>{user?.email}</Typography>
      <TextField
        testID="newPassword"
        type="password"
        label={t('password.password', 'New password')}
        autoCapitalize="none"
        autoComplete="new-password"
        returnKeyType="next"
        inputRef={passwordField}
        value={password}
        error={!!passwordError}
        helperText={passwordError}
        onChangeText={(text) => {
          // A new character voids the verdict on the old text: both errors go and the checklist
          // turns neutral, until the field is left again.
          setPassword(text);
          setIsMismatch(false);
          setPasswordError(undefined);
          setIsJudged(false);
        }}
        onBlur={() => judge(false)}
        onSubmitEditing={() => {
          // Judges before moving on, so the driver sees a problem with the first entry even while
          // the cursor is already in the second field.
          judge(false);
          confirmationField.current?.focus();
        }}
        containerStyle={styles.field}
      />
      {isSecure && !passwordError && !isMismatch && (
        <View style={[styles.secure, { backgroundColor: tokens.surface.success.alternate }]}>
          <Icon color={tokens.icon.success}>check-circle-outline</Icon>
          <Typography style={styles.secureText}>
            {t('password.passwordIsSecure', 'Your password is secure.')}
          </Typography>
        </View>
      )}
      {!isSecure && <PasswordChecklist password={password} isJudged={isJudged} />}
      <TextField
        testID="confirmPassword"
        type="password"
        label={t('password.confirmPassword', 'Confirm password')}
        autoCapitalize="none"
        autoComplete="new-password"
        inputRef={confirmationField}
        value={confirmation}
        error={isMismatch}
        helperText={t('password.passwordNotMatch', "Passwords didn't match. ")}
        onChangeText={(text) => {
          // Typing here removes the mismatch and does not compare yet, since a half-typed
          // confirmation always differs. The comparison waits until the field is left.
          setConfirmation(text);
          setIsMismatch(false);
          judge(false);
        }}
        onBlur={() => judge(true)}
        containerStyle={styles.field}
      />
      <Button testID="savePassword" size="large" containerStyle={styles.button} onPress={() => void save()}>
        {t('password.save', 'Save password')}
      </Button>
    </>
  );
}

/**
 * Stands below the component that uses it, which works because `judge` reads it only when called,
 * long after the module has been loaded.
 */
const sameAsBefore = 'New password can not be the same as your\nprevious password.';

interface PasswordChecklistProps {
  password: string;
  /** Whether rules that are not met are shown as broken. */
  isJudged: boolean;
}

function PasswordChecklist({ password, isJudged }: PasswordChecklistProps) {
  const t = useTranslate();
  const { icon, text } = useTheme().colors.tokens;
  return (
    <View style={styles.list}>
      {checkedRules(password, t).map((rule) => {
        // A rule that is met shows as success even before the judgement. The one name picks icon,
        // icon colour and text colour, so a new look needs an entry in all three.
        const look = rule.isMet ? 'success' : isJudged ? 'error' : 'secondary';
        return (
          <View key={rule.text} style={styles.rule}>
            <Icon fontSize={16} color={icon[look]}>
              {{ success: 'check', error: 'close', secondary: 'remove' }[look]}
            </Icon>
            <Typography variant="body2" style={[styles.text, { color: text[look] }]}>
              {rule.text}
            </Typography>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The rules stand in two columns of 50%. Five of them fill three rows of at least 32, which is the
 * 96 reserved as `minHeight` of the list.
 */
const styles = StyleSheet.create({
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48 },
  // The arrow itself stands in line with the fields.
  back: { marginStart: -6 },
  field: { marginTop: 16 },
  secure: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8, padding: 8, borderRadius: 4 },
  secureText: { flex: 1 },
  button: { marginTop: 24 },
  list: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', minHeight: 96, marginTop: 4 },
  rule: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '50%',
    minHeight: 32,
    gap: 4,
    paddingVertical: 2,
    paddingEnd: 4,
  },
  text: { flex: 1 },
});
