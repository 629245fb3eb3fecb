import { IconButton } from 'component-kit/basics/IconButton';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { toPlainDigits } from '@/core/utils/toPlainDigits';
import { hideKeyboard } from '@/platform/input/keyboard';
import { forceMaskOnInput } from './dateTimeMasks';

interface DateTimeFieldProps {
  /** The test ids of the field and its button end in this number. */
  position: 1 | 2;
  label?: string;
  text: string;
  /** The longest text. Without a limit anything can be typed. */
  limit?: number;
  /** The format by which the separators are put in. */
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
      // A proposed value fills the field, so typing has to replace it.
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
