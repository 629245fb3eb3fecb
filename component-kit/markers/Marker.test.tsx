/*
 * Checks the drawings of `Marker` and `ClusterMarker` by their svg attributes, computed styles and
 * text. The table of looks goes through `draw`, which reduces a marker to its size, fills and
 * outline, while letters, rotation and counts are read directly from the page.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { Icon } from '../icons/Icon';
import { ClusterMarker } from './ClusterMarker';
import { Marker } from './Marker';
import type { MarkerProps } from './MarkerProps';

// `draw` uses the same test ID in each case, so the previous marker must be gone before the next
// lookup.
afterEach(cleanup);

function draw(props: MarkerProps) {
  render(<Marker {...props} testID="marker" />);
  const svg = screen.getByTestId('marker').querySelector('svg') as SVGElement;
  // The fills come in document order, which in svg is also the order of painting: a later shape
  // covers an earlier one. Shapes without a fill of their own are filtered out below.
  const fills = [...svg.querySelectorAll('path, circle, ellipse')].map((shape) => shape.getAttribute('fill'));
  return {
    size: `${svg.getAttribute('width')} x ${svg.getAttribute('height')}`,
    fills: fills.filter(Boolean),
    outline: svg.querySelector('g[stroke-width]')?.getAttribute('stroke'),
  };
}

// Selecting a marker enlarges it: without a size it grows from 38 x 45 to 51 x 63. The two equal
// fills of a selected pin are its dot and the pin, so losing either one fails the case.
it.each<[string, MarkerProps, ReturnType<typeof draw>]>([
  ['a white pin with an outline', {}, { size: '38 x 45', fills: ['#fff'], outline: '#333333' }],
  [
    'a dark pin over its dot when selected',
    { selected: true },
    { size: '51 x 63', fills: ['#333333', '#333333'], outline: 'none' },
  ],
  [
    'a badge where a status is shown',
    { size: 'medium', showStatus: true, strokeColor: 'none' },
    { size: '44 x 53', fills: ['#fff', '#30AB5B'], outline: 'none' },
  ],
  [
    'a vehicle as a circle with a badge, without the given icon',
    { variant: 'dynamic', icon: 'A' },
    { size: '38 x 45', fills: ['#0070B4', '#333333'], outline: 'none' },
  ],
  [
    'a selected vehicle as a pin with its dot and badge',
    { variant: 'dynamic', selected: true, size: 'medium' },
    { size: '63 x 80', fills: ['#0070B4', '#0070B4', '#333333'], outline: 'none' },
  ],
])('draws %s', (_, props, expected) => {
  expect(draw(props)).toEqual(expected);
});

it('writes the letter of a place dark on light and light on dark', () => {
  render(
    <>
      <Marker icon="A" />
      <Marker icon="B" selected />
    </>,
  );
  // Reads the colour and size at the element that holds the letter. The selected letter is
  // smaller, 16px against 18px, although its pin is larger.
  const look = (text: string) => {
    const { color, fontSize } = getComputedStyle(screen.getByText(text));
    return [color, fontSize];
  };
  expect(look('A')).toEqual(['rgba(51, 51, 51, 1.00)', '18px']);
  expect(look('B')).toEqual(['rgba(255, 255, 255, 1.00)', '16px']);
});

it('turns the arrow to its bearing and keeps the label', () => {
  render(<Marker isNavigation bearing={90} icon={<Icon testID="arrow">navigation</Icon>} label="Truck 12" />);
  // The rotation sits on an ancestor of the icon, so the search climbs to the nearest element
  // whose inline style has a rotation.
  const spot = screen.getByTestId('arrow').closest<HTMLElement>('[style*="rotate"]');
  expect(spot?.style.transform).toContain('rotate(90deg)');
  // The label may be found in more than one element, so the test asks for at least one.
  expect(screen.getAllByText('Truck 12').length).toBeGreaterThan(0);
});

it('counts the marks of a cluster and leaves a count of none out', () => {
  render(
    <>
      <ClusterMarker testID="twelve" counter={12} />
      <ClusterMarker testID="none" counter={0} label="Hub" />
    </>,
  );
  expect(screen.getByTestId('twelve').textContent).toBe('12');
  // The whole text is compared, so a written 0 would show up as "0Hub".
  expect(screen.getByTestId('none').textContent).toBe('Hub');
});
