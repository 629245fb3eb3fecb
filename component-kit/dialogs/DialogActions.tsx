/*
 * Renders a divider followed by up to two buttons, leaving out a button that has no label. The
 * container reports its height after layout, the height goes into state, and the next render uses
 * it to decide whether the second button gets the theme's extra style for a stacked layout.
 * Presses go straight to the caller's callbacks.
 */
import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface DialogActionsProps extends ElementNames {
  /** The label of the main button at the end of the row. */
  action?: string;
  onAction?: () => void;
  actionTestId?: string;
  /**
   * Affects the main button only; the second one stays enabled.
   */
  disableAction?: boolean;
  /** "error" if the action of the main button cannot be undone. */
  type?: string;
  /**
   * The label of the second button, which is not rendered without it.
   */
  altAction?: string;
  onAltAction?: () => void;
  altActionTestId?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

/**
 * Maps `type` to a variant of Button: "error" gives 'containedDestructive'. A type that is not
 * listed gives an undefined variant.
 */
const variants: Readonly<Record<string, string>> = { default: 'contained', error: 'containedDestructive' };

/** When the row is higher than this, the two buttons are stacked. */
const oneLineHeight = 60;

export function DialogActions({
  action,
  onAction,
  actionTestId = 'dialogActionButton',
  disableAction,
  type = 'default',
  altAction,
  onAltAction,
  altActionTestId = 'dialogAltActionButton',
  containerStyle,
  ...names
}: DialogActionsProps) {
  const styles = useTheme().DialogActions;
  // Zero until the first layout, so the first render treats the buttons as standing on one line. A
  // measured height of 60 still counts as one line, 61 as stacked.
  const [height, setHeight] = useState(0);
  return (
    <>
      <Divider />
      <View
        {...elementNames(names)}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={[styles.containerStyle, containerStyle]}
      >
        {action && (
          <Button
            variant={variants[type]}
            testID={actionTestId}
            containerStyle={styles.actionStyle}
            disabled={disableAction}
            onPress={onAction}
          >
            {action}
          </Button>
        )}
        {altAction && (
          <Button
            variant="outlined"
            testID={altActionTestId}
            containerStyle={height > oneLineHeight && styles.altActionStyle}
            onPress={onAltAction}
          >
            {altAction}
          </Button>
        )}
      </View>
    </>
  );
}
