/*
 * Mounts `ListItem` and reads the resulting elements and computed styles, so each expectation
 * covers both the row and the theme values behind it. Tests that compare two states rerender the
 * same tree, which shows that a change of props alone is enough to switch.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { ListItem } from './ListItem';

// Two tests use the test ID "row", so a tree left mounted would make `getByTestId` find two
// elements and throw.
afterEach(cleanup);

const styleOf = (testID: string) => getComputedStyle(screen.getByTestId(testID));

it('shows its children alone, and only in the second version its own columns', () => {
  const { rerender } = render(
    <ListItem title="Title">
      <Text>Content</Text>
    </ListItem>,
  );
  expect(screen.getByTestId('listItem').textContent).toBe('Content');
  rerender(
    <ListItem version="version2" title="Title" subtitle="Subtitle" rightComponent={<Text>End</Text>}>
      <Text>Content</Text>
    </ListItem>,
  );
  expect(screen.getByTestId('listItem').textContent).toBe('TitleSubtitleEnd');
});

it('leaves no gap above a subtitle without a title', () => {
  const { rerender } = render(<ListItem version="version2" title="Title" subtitle="Subtitle" />);
  // The gap belongs to the view around the text, hence `parentElement`. It is looked up again for
  // each expectation, since the rerender may replace it.
  const marginTop = () =>
    getComputedStyle(screen.getByText('Subtitle').parentElement as HTMLElement).marginTop;
  expect(marginTop()).toBe('4px');
  rerender(<ListItem version="version2" subtitle="Subtitle" />);
  expect(marginTop()).toBe('0px');
});

it('shows that it is selected, unless its caller colours it', () => {
  const { rerender } = render(<ListItem selected testID="row" />);
  expect(styleOf('row').backgroundColor).toBe('rgba(0, 112, 180, 0.08)');
  rerender(<ListItem selected testID="row" containerStyle={{ backgroundColor: 'red' }} />);
  expect(styleOf('row').backgroundColor).toBe('rgba(255, 0, 0, 1.00)');
});

it('takes presses, in its own colour and not while disabled', () => {
  const onPress = vi.fn();
  const { rerender } = render(<ListItem testID="row" underlayColor="red" onPress={onPress} />);
  const row = screen.getByRole('button');
  fireEvent.keyDown(row, { key: 'Enter' });
  // The held key keeps the row pressed, which gives it the pressed colour of the theme and not the
  // red of `underlayColor`.
  expect(styleOf('row').backgroundColor).toBe('rgba(245, 249, 252, 1.00)');
  fireEvent.keyUp(row, { key: 'Enter' });
  fireEvent.click(row);
  // One call in all is expected from the key and the click together.
  expect(onPress).toHaveBeenCalledTimes(1);

  rerender(<ListItem disabled testID="row" onPress={onPress} />);
  fireEvent.click(screen.getByTestId('row'));
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(styleOf('row').opacity).toBe('0.5');
});
