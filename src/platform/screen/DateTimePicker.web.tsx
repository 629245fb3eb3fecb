import type { DateTimePickerProps } from './DateTimePicker';

export type { DateTimePickerProps };

export const isPickerDialog = false;

const field = {
  font: '18px NotoSans-Regular, system-ui, sans-serif',
  minHeight: 48,
  padding: '0 12px',
  border: '1px solid #9e9e9e',
  borderRadius: 4,
};

const two = (value: number) => String(value).padStart(2, '0');

export function DateTimePicker({ mode, start, onPick }: DateTimePickerProps) {
  const day = `${String(start.getFullYear()).padStart(4, '0')}-${two(start.getMonth() + 1)}-${two(start.getDate())}`;
  const time = `${two(start.getHours())}:${two(start.getMinutes())}`;
  return (
    <input
      type={mode}
      aria-label={mode}
      data-testid="dateTimePicker"
      style={field}
      defaultValue={mode === 'date' ? day : time}
      onChange={({ target }) => {
        const picked = new Date(mode === 'date' ? `${target.value}T${time}` : `${day}T${target.value}`);
        // While the driver types, the date can be incomplete.
        if (!Number.isNaN(picked.getTime())) onPick(picked);
      }}
    />
  );
}
