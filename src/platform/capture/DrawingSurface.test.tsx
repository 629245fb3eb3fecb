import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { DrawingSurface } from './DrawingSurface';

afterEach(cleanup);

type Spot = [finger: number, x: number, y: number];
const resting = new Map<number, object>();

/** Touches the paper at each spot with another finger. Fingers of earlier calls stay on the paper. */
function touch(what: 'Start' | 'Move' | 'End' | 'Cancel', ...spots: Spot[]): void {
  const target = screen.getByTestId('drawingSurface');
  const changedTouches = spots.map(([identifier, x, y]) => {
    const finger = { identifier, target, clientX: x, clientY: y, pageX: x, pageY: y };
    if (what === 'End' || what === 'Cancel') resting.delete(identifier);
    else resting.set(identifier, finger);
    return finger;
  });
  fireEvent[`touch${what}`](target, { changedTouches, touches: [...resting.values()] });
}

const drawn = () => [...document.querySelectorAll('path')].map((path) => path.getAttribute('d'));

it('a stroke that the system breaks off counts, so that the customer can save what he sees', () => {
  const onStroke = vi.fn();
  render(<DrawingSurface onStroke={onStroke} />);
  touch('Start', [0, 10, 20]);
  touch('Move', [0, 30, 40]);
  expect(onStroke).not.toHaveBeenCalled();
  touch('Cancel', [0, 30, 40]);
  expect(drawn()).toEqual(['M10 20 L10 20 L30 40']);
  expect(onStroke).toHaveBeenCalledOnce();
});

it('a hand that rests on the paper draws no lines to the finger that signs', () => {
  render(<DrawingSurface onStroke={() => undefined} />);
  touch('Start', [0, 200, 300]);
  touch('Start', [1, 10, 20]);
  touch('Move', [1, 30, 40]);
  touch('Move', [0, 201, 300], [1, 50, 20]);
  touch('End', [1, 50, 20]);
  touch('Start', [1, 70, 20]);
  touch('End', [1, 70, 20]);
  touch('End', [0, 201, 300]);
  expect(drawn()).toEqual(['M200 300 L200 300 L201 300', 'M10 20 L10 20 L30 40 L50 20', 'M70 20 L70 20']);
});
