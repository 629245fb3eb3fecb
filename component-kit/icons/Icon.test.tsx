/*
 * Checks which drawing, colour and width an icon ends up with, by rendering it and reading the
 * attributes of the resulting svg. The tables cover the translation of names and the precedence of
 * sizes and colours; the last test covers the reading direction.
 */
import { cleanup, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it } from 'vitest';
import fluentIcons from './fluentIcons.json';
import { Icon } from './Icon';
import { kitGlyphs } from './kitGlyphs';

afterEach(cleanup);

/**
 * Renders one icon and reads back what was drawn. The test ID sits on the svg itself for a
 * published drawing, but on the box around it for one of the kit's own, so the svg is searched for
 * in both directions. Line drawings have the fill 'none', and their colour is then the stroke.
 */
function draw(props: ComponentProps<typeof Icon>) {
  render(<Icon testID="icon" {...props} />);
  const element = screen.getByTestId('icon');
  const svg = element.closest('svg') ?? element.querySelector('svg');
  const path = svg?.querySelector('path');
  return {
    path: path?.getAttribute('d'),
    color: path?.getAttribute('fill') === 'none' ? path.getAttribute('stroke') : path?.getAttribute('fill'),
    width: Number(svg?.getAttribute('width')),
  };
}

// The last two rows expect no path at all; 'constructor' makes sure that a name every object
// inherits is not taken for an icon.
it.each([
  ['close', undefined, fluentIcons.DismissRegular.path],
  ['remove', undefined, fluentIcons.ClockRegular.path],
  ['near-me', 'material', kitGlyphs.NavigationNortheastFilled?.shape],
  ['service-times', 'icomoon', kitGlyphs.TachographRegular?.lines],
  ['LeafTwoRegular', 'fluent', fluentIcons.LeafTwoRegular.path],
  ['SteeringWheelRegular', 'customFluent', kitGlyphs.SteeringWheelRegular?.lines],
  ['rotate-left', 'material', undefined],
  ['constructor', undefined, undefined],
])('draws "%s" of type %s', (children, type, path) => {
  expect(draw({ children, type }).path).toBe(path);
});

// A numeric size beats fontSize, and a width in the style beats both. Of a style array, only the
// first entry gives the colour, so [false, green] leaves the path without a fill.
it.each<[Partial<ComponentProps<typeof Icon>>, number, string | null]>([
  [{}, 22, '#303030'],
  [{ fontSize: 'small', color: 'red' }, 16, 'red'],
  [{ fontSize: 'small', size: 32, color: 'red', style: { color: 'blue' } }, 32, 'blue'],
  [{ style: { width: 40, height: 40 } }, 40, '#303030'],
  [{ color: 'red', style: [{ color: 'blue' }, { color: 'green' }] }, 22, 'blue'],
  [{ color: 'red', style: [false, { color: 'green' }] }, 22, null],
])('with %o is %d wide in %s', (props, width, color) => {
  expect(draw({ children: 'close', ...props })).toMatchObject({ width, color });
});

it('turns the arrow back round where people read from the right, and its margins with it', () => {
  document.documentElement.dir = 'rtl';
  render(
    <>
      <Icon testID="back" style={{ marginEnd: 8 }}>
        arrow-back
      </Icon>
      <Icon testID="close">close</Icon>
    </>,
  );
  // Reset before the checks, so that a failing one cannot leave later tests in right-to-left mode.
  document.documentElement.dir = '';
  const styleOf = (testID: string) => getComputedStyle(screen.getByTestId(testID));
  expect(styleOf('back').transform).toBe('scaleX(-1)');
  expect(styleOf('back').marginLeft).toBe('8px');
  expect(styleOf('close').transform).toBe('');
});
