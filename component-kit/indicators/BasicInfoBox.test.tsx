/*
 * Draws three boxes in one render and reads the computed colour of both texts in each: the default
 * mode, the dark mode and the selected state.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { BasicInfoBox } from './BasicInfoBox';

afterEach(cleanup);

it('writes both lines in the colour of its mode and choice', () => {
  render(
    <>
      <BasicInfoBox title="day" extraInfo="parked by day" />
      <BasicInfoBox title="night" extraInfo="parked by night" colorMode="darkMode" />
      <BasicInfoBox title="chosen" extraInfo="parked and chosen" isSelected />
    </>,
  );
  const color = (text: string) => getComputedStyle(screen.getByText(text)).color;
  expect(['day', 'night', 'chosen'].map(color)).toEqual([
    'rgba(0, 0, 0, 1.00)',
    'rgba(242, 242, 242, 1.00)',
    'rgba(0, 0, 0, 1.00)',
  ]);
  // The second line is compared with its own title, so the two must share one colour whatever its
  // value is.
  expect(['parked by day', 'parked by night', 'parked and chosen'].map(color)).toEqual(
    ['day', 'night', 'chosen'].map(color),
  );
});
