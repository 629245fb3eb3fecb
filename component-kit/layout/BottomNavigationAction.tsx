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
  const words = isAtSide ? label?.replace(innerWordStart, ' ') : label;
  // A screen reader says the label of every entry. Only the selected entry shows it.
  const name = words && badge ? `${badge} ${words}` : words;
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
        selected && !isAtSide && { minWidth: widthOf(words) },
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
      {selected && words && (
        <Typography
          variant="body3"
          style={[
            ownStyles.label,
            (isAtSide || words.length > wideLabel) && ownStyles.narrowLabel,
            isAtSide && hasLongWord(words) && ownStyles.narrowestLabel,
            styles.labelStyle(theme, selected),
          ]}
        >
          {words}
        </Typography>
      )}
    </Pressable>
  );
}

/** Names such as "EcoReporting" go on in a second line of the narrow bar at the side. */
const innerWordStart = /(?<=[a-z])(?=[A-Z])/g;

/** As many letters as fit into one line of an entry. */
const wideLabel = 10;

/** In points, with room to spare. A long label is set in smaller letters. */
const widthOf = (label = '') => Math.min(label.length, 18) * (label.length > wideLabel ? 6.5 : 7.5);

const hasLongWord = (label: string) => label.split(' ').some((word) => word.length > wideLabel);

const ownStyles = StyleSheet.create({
  badge: { position: 'absolute' },
  label: { maxWidth: '100%', textAlign: 'center' },
  narrowLabel: { fontSize: 10, lineHeight: 13 },
  narrowestLabel: { fontSize: 9, lineHeight: 12, letterSpacing: -0.4 },
});
