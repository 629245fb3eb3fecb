import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { Badge } from './Badge';

export interface ScrollDownProps {
  visible?: boolean;
  onPress?: () => void;
  /** The number of new entries. */
  badgeContent?: string;
  isBadge?: boolean;
  /** A number sets only the size of the icon. */
  size?: 'small' | 'medium' | number;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A button at the edge of a list that scrolls to its end. */
export function ScrollDown({
  visible = false,
  onPress,
  badgeContent,
  isBadge = false,
  size,
  containerStyle,
}: ScrollDownProps) {
  const theme = useTheme();
  const styles = theme.ScrollDown;
  if (!visible) return null;
  const named = typeof size === 'string' ? size : undefined;
  const target = named && styles.pressableSizes[named];
  const touched = target ?? (typeof size === 'number' ? { width: size, height: size } : {});
  const place = styles.containerStyle(isBadge);
  return (
    // The box extends beyond the edge of the list, but the button must stay completely visible.
    <View style={[place, { paddingEnd: Math.max(0, -Number(place.end)) }, containerStyle]}>
      <Pressable
        testID="scrollDownButton"
        accessibilityLabel="scrollDownButton"
        role="button"
        onPress={onPress}
        hitSlop={touchMargin(touched)}
      >
        <TouchArea />
        <Badge
          testID="scrollDownBadge"
          variant="notification"
          badgeContent={badgeContent}
          containerStyle={styles.badgeStyle(isBadge)}
          position={named && styles.badgePosition[named]}
        >
          <View style={[target, styles.pressableStyle(theme)]}>
            <Icon color={styles.iconColor(theme)} fontSize={size} style={styles.iconStyle}>
              double-arrow
            </Icon>
          </View>
        </Badge>
      </Pressable>
    </View>
  );
}
