/*
 * Checks the label for a plain value, a fraction that is rounded, a value above the range and one
 * that is not a number.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { LabelCircularProgress } from './LabelCircularProgress';

afterEach(cleanup);

it.each([
  [0, '0%'],
  [36.6, '37%'],
  [140, '100%'],
  [Number.NaN, '0%'],
])('shows %s as %s', (value, label) => {
  render(<LabelCircularProgress value={value} />);
  expect(screen.getByRole('progressbar').textContent).toBe(label);
});
