import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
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
  // A screen reader says the label of every entry. Only the selected entry shows it.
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
        // Its neighbours show no label, and make room for a long one.
        selected && !isAtSide && { minWidth: widthOf(label) },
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
          style={[ownStyles.label, styles.labelStyle(theme, selected)]}
        >
          {label}
        </Typography>
      )}
    </Pressable>
  );
}

/** In points. A longer label goes on in a second line: five neighbours need their room on the narrowest phone. */
const widthOf = (label = '') => Math.min(label.length * 8, 98);

const ownStyles = StyleSheet.create({
  badge: { position: 'absolute' },
  // Two lines and the icon are no higher than the bar.
  label: { maxWidth: '100%', textAlign: 'center', lineHeight: 14 },
});
