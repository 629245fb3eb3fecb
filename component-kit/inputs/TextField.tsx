import { type ReactNode, type Ref, useState } from 'react';
import {
  type KeyboardTypeOptions,
  Platform,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputInstance,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Typography } from '../basics/Typography';
import { fromLineStart } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';
import { ErrorRow } from './ErrorRow';
import { PasswordToggle } from './PasswordToggle';

export interface TextFieldProps extends Omit<TextInputProps, 'onFocus' | 'onBlur'> {
  type?: TextFieldType;
  label?: string;
  error?: boolean;
  /** Shown below the box while `error` is set. */
  helperText?: string;
  startAdornment?: ReactNode;
  /** A password field has its eye button here. */
  endAdornment?: ReactNode;
  /** For focusing, blurring or clearing the field. */
  inputRef?: Ref<TextInputInstance>;
  onFocus?: () => void;
  onBlur?: () => void;
  disabled?: boolean;
  /** Leaves no space above and below the box. For a field in a bar. */
  isCompact?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  inputContainerStyle?: StyleProp<ViewStyle>;
  /** `labelStyle`, `inputStyle`, `leftIcon` and `rightIcon` replace those of the field. */
  labelStyle?: StyleProp<TextStyle>;
  inputStyle?: StyleProp<TextStyle>;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  /** All following properties have no effect. */
  errorStyle?: unknown;
  inputState?: unknown;
  size?: unknown;
  colorMode?: unknown;
}

export function TextField({
  type = 'text',
  label,
  error = false,
  helperText,
  startAdornment,
  endAdornment,
  inputRef,
  onFocus,
  onBlur,
  disabled = false,
  isCompact = false,
  containerStyle,
  inputContainerStyle,
  testID = 'textField',
  accessibilityLabel,
  labelStyle,
  inputStyle,
  leftIcon = startAdornment,
  rightIcon,
  style,
  errorStyle: _errorStyle,
  inputState: _inputState,
  size: _size,
  colorMode: _colorMode,
  ...inputProps
}: TextFieldProps) {
  const theme = useTheme();
  const { Input: styles, typography, colors } = theme;
  const [isFocused, setFocused] = useState(false);
  const [showsPassword, setShowsPassword] = useState(false);

  // The label, unless it is only the identifier.
  const ownLabel = accessibilityLabel === testID ? undefined : accessibilityLabel;
  const spokenName = ownLabel || label || inputProps.placeholder || testID;
  const toggle = <PasswordToggle isShown={showsPassword} onPress={() => setShowsPassword(!showsPassword)} />;
  const end = rightIcon ?? (type === 'password' ? toggle : endAdornment);

  return (
    <View style={containerStyle}>
      <View style={!isCompact && styles.containerStyle}>
        {label ? (
          <Typography
            variant="body2"
            style={labelStyle ?? [styles.labelStyle, ownStyles.label, styles.primaryTextColor(theme)]}
          >
            {label}
          </Typography>
        ) : null}
        <View
          style={[
            ownStyles.box,
            styles.inputContainerStyle(theme),
            isFocused && styles.inputContainerStyleFocus(theme),
            error && [styles.inputContainerStyleError, styles.errorBorderColor(theme)],
            // Makes up for the wider border in these states, so that the text does not move.
            { padding: isFocused || error ? 0 : 1 },
            inputContainerStyle,
          ]}
        >
          {leftIcon ? (
            <View style={[ownStyles.side, ownStyles.start, styles.leftIconContainerStyle]}>{leftIcon}</View>
          ) : null}
          <TextInput
            keyboardType={keyboardOf(type, showsPassword)}
            secureTextEntry={type === 'password' && !showsPassword}
            placeholderTextColor={colors.tokens.text.secondary}
            editable={!disabled}
            {...inputProps}
            ref={inputRef}
            testID={testID}
            accessibilityLabel={spokenName}
            onFocus={() => {
              setFocused(true);
              onFocus?.();
            }}
            onBlur={() => {
              setFocused(false);
              onBlur?.();
            }}
            style={[
              ownStyles.input,
              fromLineStart(),
              { color: disabled ? colors.tokens.text.disabled : colors.tokens.text.primary },
              inputStyle ?? [styles.inputStyle, typography.body1],
              style,
            ]}
          />
          {end ? <View style={[ownStyles.side, ownStyles.end]}>{end}</View> : null}
        </View>
      </View>
      {error && helperText ? (
        <ErrorRow
          text={helperText}
          color={colors.tokens.text.error}
          style={styles.errorMessageContainer}
          textStyle={styles.errorTextColor(theme)}
        />
      ) : null}
    </View>
  );
}

const ownStyles = StyleSheet.create({
  // A long label wraps.
  label: { height: 'auto', minHeight: 19 },
  box: { flexDirection: 'row' },
  input: {
    flex: 1,
    minWidth: 0,
    // As high as the box, including its border.
    minHeight: 44,
    maxHeight: 88,
    marginTop: -2,
    paddingTop: 11,
    paddingBottom: 11,
    // The box itself shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
    // In a browser, a field grows with its text only when it is told to.
    ...({ fieldSizing: 'content' } as TextStyle),
  },
  side: { minHeight: 40, justifyContent: 'center' },
  start: { paddingStart: 8 },
  end: { paddingEnd: 8 },
});

type TextFieldType = 'text' | 'number' | 'password' | 'tel' | 'email';

/** The keyboard for a type of text. */
export function keyboardOf(
  type: TextFieldType,
  showsPassword: boolean,
  system: string = Platform.OS,
): KeyboardTypeOptions {
  switch (type) {
    case 'number':
      return system === 'ios' ? 'numbers-and-punctuation' : 'numeric';
    case 'tel':
      return 'phone-pad';
    case 'email':
      return 'email-address';
    case 'password':
      return showsPassword && system !== 'ios' ? 'visible-password' : 'default';
    default:
      return 'default';
  }
}
