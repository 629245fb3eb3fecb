import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { Badge } from '../indicators/Badge';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import { controlNames } from '../utils/controlNames';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';

export interface BottomNavigationActionProps extends ElementNames {
  icon?: ReactNode;
  /** Shown while the entry is selected. */
  label?: string;
  badge?: string | number;
  selected?: boolean;
  placement?: 'bottom' | 'left';
  onPress?: () => void;
}

export function BottomNavigationAction({
  icon,
  label,
  badge,
  selected = false,
  placement = 'bottom',
  onPress,
  testID,
  accessibilityLabel,
}: BottomNavigationActionProps) {
  const theme = useTheme();
  const styles = theme.BottomNavigationAction;
  const { vertical, horizontal } = styles.badgePosition;
  const isAtSide = placement === 'left';
  const { minWidth, largestLetters } = labelRoom(label, useWindowDimensions().fontScale);
  // Screen readers read the label of every entry, though only the selected one shows it.
  const name = label && badge ? `${badge} ${label}` : label;
  return (
    <Pressable
      {...controlNames({ testID, accessibilityLabel: name ?? accessibilityLabel }, false)}
      role="tab"
      aria-selected={selected}
      onPress={onPress}
      {...pressBySpace(onPress)}
      style={({ pressed }) => [
        styles.containerStyle[placement],
        // Only the selected entry has a label, and can take space from the others.
        selected && !isAtSide && { minWidth },
        pressed && { backgroundColor: theme.colors.tokens.surface.state.hover },
      ]}
    >
      <View>
        {copyElement(icon, { color: styles.iconColor(theme, selected) })}
        {badge !== undefined && badge !== null && (
          <View style={[ownStyles.badge, { top: vertical, start: horizontal }]}>
            <Badge variant="notification" badgeContent={badge} />
          </View>
        )}
      </View>
      {selected && label && (
        <Typography
          variant="body3"
          numberOfLines={2}
          maxFontSizeMultiplier={largestLetters}
          style={[ownStyles.label, styles.labelStyle(theme, selected)]}
        >
          {label}
        </Typography>
      )}
    </Pressable>
  );
}

/** Points. More would leave too little space for five other entries on the narrowest phone. */
const widestLabel = 98;
const letterWidth = 8;

/** The width for a label, and the limit for its text size. A long label wraps, but never within a word. */
export function labelRoom(label = '', fontScale = 1) {
  const longestWord = Math.max(1, ...label.split(/\s+/).map(({ length }) => length));
  const largestLetters = Math.max(1, widestLabel / (longestWord * letterWidth));
  const letters = letterWidth * Math.min(fontScale, largestLetters);
  return { minWidth: Math.min(label.length * letters, widestLabel), largestLetters };
}

const ownStyles = StyleSheet.create({
  badge: { position: 'absolute' },
  // Low enough for two lines and the icon in the bar.
  label: { maxWidth: '100%', textAlign: 'center', lineHeight: 14 },
});
