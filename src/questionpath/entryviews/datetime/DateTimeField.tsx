import { IconButton } from 'component-kit/basics/IconButton';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { toPlainDigits } from '@/core/utils/toPlainDigits';
import { hideKeyboard } from '@/platform/input/keyboard';
import { forceMaskOnInput } from './dateTimeMasks';

interface DateTimeFieldProps {
  /** 1 or 2: the names of the field and its button end in it. */
  position: 1 | 2;
  label?: string;
  text: string;
  /** How long the text can be. Without a limit anything can be typed. */
  limit?: number;
  /** Puts in the separators. */
  format?: string;
  placeholder?: string;
  error?: string;
  icon: 'access-time' | 'calendar-today';
  onChange: (text: string) => void;
  onOpenPicker?: () => void;
}

/** A date or a time, typed with its separators put in, or picked. */
export function DateTimeField({
  position,
  label,
  text,
  limit = Number.POSITIVE_INFINITY,
  format,
  placeholder,
  error,
  icon,
  onChange,
  onOpenPicker,
}: DateTimeFieldProps) {
  const type = (typed: string) => {
    if (typed.length > limit) return;
    const change = { currentValue: text, newValue: format ? toPlainDigits(typed) : typed };
    if (format) forceMaskOnInput(format, change);
    onChange(change.newValue);
  };
  return (
    <TextField
      testID={`dateTimeTextField${position}`}
      accessibilityLabel={label}
      type={format ? 'number' : 'text'}
      autoFocus={position === 1}
      value={text}
      onChangeText={type}
      // A proposal is as long as the field can be: what the driver types takes its place.
      selectTextOnFocus
      placeholder={placeholder}
      error={Boolean(error)}
      helperText={error}
      endAdornment={
        onOpenPicker && (
          <IconButton
            testID={`launchDateTimePickerButton${position}`}
            size="large"
            onPress={() => {
              hideKeyboard();
              onOpenPicker();
            }}
          >
            <Icon>{icon}</Icon>
          </IconButton>
        )
      }
    />
  );
}
