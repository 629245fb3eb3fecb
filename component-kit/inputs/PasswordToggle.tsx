/*
 * Draws the button that switches a password between hidden and readable. The caller owns that
 * state: a press just calls `onPress`, and the icon changes when `isShown` comes back changed.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';

interface PasswordToggleProps {
  /**
   * The icon shows what a press will do, so a readable password gets the crossed-out eye.
   */
  isShown: boolean;
  onPress: () => void;
}

export function PasswordToggle({ isShown, onPress }: PasswordToggleProps) {
  const theme = useTheme();
  const { color } = theme.Input.passwordIconColor(theme);
  return (
    <Pressable
      testID="passwordVisibilityButton"
      accessibilityLabel="passwordVisibilityButton"
      role="button"
      onPress={onPress}
      hitSlop={touchMargin({ height: 40 })}
      style={styles.button}
    >
      <TouchArea />
      {isShown ? (
        <Icon type="fluent" color={color}>
          EyeOffRegular
        </Icon>
      ) : (
        <Icon color={color}>visibility</Icon>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 44, height: 40, marginEnd: -8, alignItems: 'center', justifyContent: 'center' },
});
