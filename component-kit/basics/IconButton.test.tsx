/*
 * Draws an IconButton with one icon and compares its background, width and icon colour with the
 * expected values. The tables cover colour names, a plain colour, no colour and the disabled
 * state.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { IconButton } from './IconButton';

afterEach(cleanup);

/**
 * Returns what the DOM shows right after the render. Without `iconColor` the icon has no colour of
 * its own, so the fill it reports was set by the button.
 */
function draw(props: ComponentProps<typeof IconButton>, iconColor?: string) {
  render(
    <IconButton testID="button" {...props}>
      <Icon color={iconColor}>close</Icon>
    </IconButton>,
  );
  const button = screen.getByTestId('button');
  const { backgroundColor, width } = getComputedStyle(button);
  const icon = button.querySelector('svg');
  return {
    backgroundColor,
    width,
    iconWidth: icon?.getAttribute('width'),
    icon: icon?.querySelector('path')?.getAttribute('fill'),
  };
}

// "#1565C0" is 21, 101, 192 in decimal and is used as the background itself. When disabled,
// "activity" turns grey, while "text" stays transparent.
it.each<[ComponentProps<typeof IconButton>, string, string]>([
  [{ color: 'activity' }, 'rgba(121, 134, 203, 1.00)', '#FFFFFF'],
  [{ color: 'primary' }, 'rgba(0, 112, 180, 1.00)', '#FFFFFF'],
  [{ color: '#1565C0' }, 'rgba(21, 101, 192, 1.00)', '#FFFFFF'],
  [{}, 'rgba(0, 0, 0, 0.00)', '#0070B4'],
  [{ color: 'activity', disabled: true }, 'rgba(237, 237, 237, 1.00)', '#9E9E9E'],
  [{ color: 'text', disabled: true }, 'rgba(0, 0, 0, 0.00)', '#9E9E9E'],
])('with %o has the background %s and the icon %s', (props, backgroundColor, icon) => {
  expect(draw(props)).toMatchObject({ backgroundColor, icon });
});

it('gives way to the own colour of its icon', () => {
  expect(draw({ color: 'contained' }, '#303030').icon).toBe('#303030');
});

it.each([
  ['small', '32px', '16'],
  ['xlarge', '56px', '24'],
] as const)('is as large as its size %s says', (size, width, iconWidth) => {
  expect(draw({ size })).toMatchObject({ width, iconWidth });
});

it('changes its colour while pressed, and its icon stays visible', () => {
  // With fake timers, no timer started by the press can fire before the checks are done.
  vi.useFakeTimers();
  // `onPress` is needed here: without it the component draws a plain View that has no pressed
  // state.
  expect(draw({ color: 'registration', onPress: () => {} }).icon).toBe('#303030');
  const button = screen.getByTestId('button');
  // The key stays down while the colours are read, and is released only afterwards.
  fireEvent.keyDown(button, { key: 'Enter' });
  expect(getComputedStyle(button).backgroundColor).toBe('rgba(0, 70, 113, 1.00)');
  expect(button.querySelector('path')?.getAttribute('fill')).toBe('#FFFFFF');
  fireEvent.keyUp(button, { key: 'Enter' });
  vi.useRealTimers();
});
