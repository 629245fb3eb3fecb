import {
  type LayoutChangeEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface TabsProps extends ElementNames {
  /** The labels. */
  buttons: readonly string[];
  selectedIndex?: number;
  onPress?: (index: number) => void;
  /** Makes each tab as wide as its label. Without it all tabs have the same width. */
  placement?: 'left' | 'center' | 'right';
  /** For tablets, where the tabs never have the same width. */
  aligned?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  onLayout?: (event: LayoutChangeEvent) => void;
}

export function Tabs({
  buttons,
  selectedIndex,
  onPress,
  aligned = false,
  placement = aligned ? 'left' : undefined,
  containerStyle,
  onLayout,
  ...names
}: TabsProps) {
  const theme = useTheme();
  const styles = theme.Tabs;
  const isEven = buttons.every((label) => longestWord(label) * buttons.length <= lettersAcross);
  return (
    <View
      {...elementNames(names)}
      role="tablist"
      onLayout={onLayout}
      style={[
        styles.buttonStyle(theme),
        { borderColor: theme.colors.tokens.border.secondary.alternate },
        styles.containerStyle,
        ownStyles.row,
        placement && styles.placementStyle(placement),
        containerStyle,
      ]}
    >
      {buttons.map((label, index) => {
        const isSelected = index === selectedIndex;
        const press = () => onPress?.(index);
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={isSelected}
            onPress={press}
            {...pressBySpace(press)}
            style={({ pressed }) => [
              ownStyles.tab,
              !isEven && ownStyles.asWideAsLabel,
              placement && styles.buttonContainerStyle,
              styles.buttonStyle(theme),
              isSelected && styles.selectedButtonStyle(theme),
              pressed && { backgroundColor: theme.colors.tokens.surface.state.hover },
            ]}
          >
            <Typography
              variant="button"
              style={[
                ownStyles.label,
                styles.textStyle(theme),
                placement && styles.placementTextStyle,
                isSelected && styles.selectedTextStyle(theme),
              ]}
            >
              {label}
            </Typography>
          </Pressable>
        );
      })}
    </View>
  );
}

/** The number of letters that fit in one row on the narrowest phone. */
const lettersAcross = 40;

const longestWord = (label: string) => Math.max(...label.split(' ').map((word) => word.length));

const ownStyles = StyleSheet.create({
  // Grows only for a label of more than two lines.
  row: { height: 'auto', minHeight: 48, flexDirection: 'row', alignItems: 'stretch' },
  tab: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  // A long word takes the space that the other tabs do not need.
  asWideAsLabel: { flexBasis: 'auto' },
  label: { textAlign: 'center', maxWidth: '100%' },
});
