/*
 * Draws a bordered card with a title, a price, lines of information and a button at the bottom.
 * The button is either drawn as given or built here from its properties, and `isButtonProps` tells
 * the two apart.
 */
import { isValidElement, type ReactNode } from 'react';
import { type ColorValue, StyleSheet, View } from 'react-native';
import { Button } from '../basics/Button';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import type { ButtonProps } from '../types/ButtonProps';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface PricingProps extends ElementNames {
  title: string;
  price: string;
  /** An element, or the properties of a button. */
  button: ReactNode | ButtonProps;
  /** The colour of the title. */
  color?: ColorValue;
  info?: readonly string[];
  /**
   * Used only when `button` holds properties, and an `onPress` among those wins because they are
   * spread after it. An element has to bring its own handler.
   */
  onButtonPress?: () => void;
}

/** A price card. */
export function Pricing({ title, price, button, color, info = [], onButtonPress, ...names }: PricingProps) {
  const { palette, tokens } = useTheme().colors;
  const box = { backgroundColor: palette.background.paper, borderColor: palette.divider };
  return (
    <View {...elementNames(names)} style={[styles.box, box]}>
      <Typography variant="h4" style={[styles.text, { color: color ?? palette.primary.main }]}>
        {title}
      </Typography>
      <Typography variant="h1" style={styles.text}>
        {price}
      </Typography>
      {info.map((line, index) => (
        <Typography key={index} style={[styles.text, { color: tokens.text.secondary }]}>
          {line}
        </Typography>
      ))}
      {isButtonProps(button) ? <Button onPress={onButtonPress} {...button} /> : button}
    </View>
  );
}

/**
 * Most kinds of node fail the first test, such as text, numbers and undefined. Null has the type
 * "object" and needs its own check, elements are objects too, and arrays or other lists of nodes
 * are recognised by their iterator. A plain object that remains is taken as properties.
 */
function isButtonProps(button: ReactNode | ButtonProps): button is ButtonProps {
  return (
    typeof button === 'object' && button !== null && !isValidElement(button) && !(Symbol.iterator in button)
  );
}

const styles = StyleSheet.create({
  box: { margin: 16, padding: 16, borderWidth: 1, borderRadius: 4, gap: 8 },
  text: { textAlign: 'center' },
});
