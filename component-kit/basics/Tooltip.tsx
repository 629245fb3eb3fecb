/*
 * Renders its children in a plain view that carries the element names, and shows no hint of its
 * own.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export function Tooltip({ children, ...names }: ElementNames & { children?: ReactNode }) {
  return <View {...elementNames(names)}>{children}</View>;
}
