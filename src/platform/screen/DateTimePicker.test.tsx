import { render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { DateTimePicker } from './DateTimePicker.tsx';

const drawings = vi.hoisted(() => [] as { onValueChange(event: object, date: Date): void }[]);
vi.mock('@react-native-community/datetimepicker', () => ({
  default: (props: (typeof drawings)[0]) => {
    drawings.push(props);
    return null;
  },
}));

it('a redraw does not open the dialog anew, which other listeners would do, and its answer reaches the last one', () => {
  const picked: string[] = [];
  const draw = (name: string) => (
    <DateTimePicker mode="date" start={new Date(0)} onPick={() => picked.push(name)} onDismiss={() => {}} />
  );
  render(draw('first')).rerender(draw('second'));
  const [first, second] = drawings;
  expect(second).toEqual(first);
  first?.onValueChange({}, new Date());
  expect(picked).toEqual(['second']);
});
