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
  // The label is heard of every entry, seen of the selected one.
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
          style={[
            ownStyles.label,
            (placement === 'left' || label.length > wideLabel) && ownStyles.narrowLabel,
            placement === 'left' && hasLongWord(label) && ownStyles.narrowestLabel,
            styles.labelStyle(theme, selected),
          ]}
        >
          {label.replace(innerWordStart, '\u200b')}
        </Typography>
      )}
    </Pressable>
  );
}

/** Names such as "EcoReporting" may go on in a second line there. */
const innerWordStart = /(?<=[a-z])(?=[A-Z])/g;

/** As many letters as fit into one line of an entry. */
const wideLabel = 10;

const hasLongWord = (label: string) =>
  label
    .replace(innerWordStart, ' ')
    .split(' ')
    .some((word) => word.length > wideLabel);

const ownStyles = StyleSheet.create({
  badge: { position: 'absolute' },
  // Its neighbours have none, so it may reach over to them a little.
  label: { maxWidth: '112%', textAlign: 'center' },
  narrowLabel: { fontSize: 10, lineHeight: 13 },
  narrowestLabel: { fontSize: 9, lineHeight: 12 },
});
