import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { Overlay } from '../overlay/Overlay';
import { useTheme } from '../themes/useTheme';
import { useProgressName } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

interface CircularProgressProps extends ElementNames {
  /** Covers the screen, so that nothing can be pressed. */
  blockUI?: boolean;
  size?: 'large' | 'small' | number;
  animating?: boolean;
  description?: string;
  color?: 'default' | 'primary';
  style?: StyleProp<ViewStyle>;
}

/** A spinner in the page, or one that covers the screen while nothing may be pressed. */
export function CircularProgress({ blockUI = false, animating = true, ...props }: CircularProgressProps) {
  const { CircularProgress: styles } = useTheme();
  if (!blockUI) return <Spinner {...props} animating={animating} />;
  // Without the spinner, the layer would be invisible and still block the screen.
  if (!animating) return null;
  return (
    <Overlay>
      <View style={[StyleSheet.absoluteFill, ownStyles.layer, styles.backdropStyle]}>
        <Spinner {...props} animating isOverPage />
      </View>
    </Overlay>
  );
}

interface SpinnerProps extends Omit<CircularProgressProps, 'blockUI'> {
  isOverPage?: boolean;
}

function Spinner({
  size = 'large',
  animating,
  description,
  // Not "default", which is white and would be invisible on a page.
  color = 'primary',
  style,
  isOverPage = false,
  ...names
}: SpinnerProps) {
  const theme = useTheme();
  const name = useProgressName({ accessibilityLabel: description, ...names });
  const styles = theme.CircularProgress;
  const spinner = (
    <ActivityIndicator
      {...name}
      accessibilityRole="progressbar"
      size={size}
      animating={animating}
      color={(styles.colors[color] ?? styles.colors.primary)(theme)}
      style={style}
    />
  );
  if (!description) return spinner;
  const plate = { backgroundColor: theme.colors.palette.background.paper };
  return (
    <View style={[ownStyles.column, isOverPage && [ownStyles.plate, plate]]}>
      {spinner}
      <Typography style={[ownStyles.description, styles.descriptionStyle]}>{description}</Typography>
    </View>
  );
}

const ownStyles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center' },
  column: { alignItems: 'center' },
  // Separates the text from the page below it.
  plate: {
    maxWidth: '80%',
    paddingTop: 24,
    paddingHorizontal: 24,
    borderRadius: 4,
    boxShadow: '0 2px 12px rgba(0, 16, 36, 0.3)',
  },
  description: { marginTop: 8, textAlign: 'center' },
});
