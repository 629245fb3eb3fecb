/*
 * Draws a car as two paths in a group that moves, scales and colours them together, for use inside
 * an existing svg.
 */
import type { ColorValue } from 'react-native';
import { G, Path } from 'react-native-svg';

interface CarShapeProps {
  x: number;
  y: number;
  /** At 1 the car is 28 units wide. */
  scale?: number;
  color: ColorValue;
}

/** A car from the side, with two wheels. */
export function CarShape({ x, y, scale = 1, color }: CarShapeProps) {
  // The move is written before the scale, so `x` and `y` stay in the units of the parent: at x 10
  // and scale 2 the car starts at 10, not 20. With `evenodd` the windows become holes in the body.
  return (
    <G transform={`translate(${x} ${y}) scale(${scale})`} fill={color} stroke="none">
      <Path fillRule="evenodd" d={`${body}${windows}`} />
      <Path d={wheels} />
    </G>
  );
}

const body =
  'M2.6 10.4H1.2A1.2 1.2 0 0 1 0 9.2V6.4A2.4 2.4 0 0 1 2 4L4.8 1.2A4 4 0 0 1 7.6 0H14a4 4 0 0 1 2.8 1.2L20 4.2l5.2.8A3.2 3.2 0 0 1 28 8.2v1a1.2 1.2 0 0 1-1.2 1.2h-2.4a3.5 3.5 0 0 0-7 0H9.6a3.5 3.5 0 0 0-7 0z';
const windows = 'M4.8 4.2L6.4 2.4A1.8 1.8 0 0 1 7.8 1.8H9.9V4.2zM11.6 1.8H14a2 2 0 0 1 1.4.6L17.3 4.2H11.6z';
/**
 * Each wheel has a radius of 2.5 and shares its centre, such as 6.1, 10.4, with an arch of 3.5 in
 * `body`, which leaves a gap of 1. Move both together.
 */
const wheels = 'M6.1 7.9a2.5 2.5 0 1 0 0 5a2.5 2.5 0 0 0 0-5zM20.9 7.9a2.5 2.5 0 1 0 0 5a2.5 2.5 0 0 0 0-5z';
