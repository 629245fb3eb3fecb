import { Menu } from 'component-kit/basics/Menu';
import { Typography } from 'component-kit/basics/Typography';
import { MenuItem } from 'component-kit/layout/MenuItem';
import { Overlay } from 'component-kit/overlay/Overlay';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

interface MenuChoice {
  title: string;
  onPress: () => void;
  testID?: string;
  /** Whether a line stands beneath the choice. */
  divider?: boolean;
}

interface FloatingMenuProps {
  testID: string;
  choices: readonly MenuChoice[];
  place: StyleProp<ViewStyle>;
  onClose: () => void;
}

export const menuRowHeight = 56;

/** A card of choices over the page, which stays visible. A touch beside the card closes it. */
export function FloatingMenu({ testID, choices, place, onClose }: FloatingMenuProps) {
  return (
    <Overlay onRequestClose={onClose}>
      <Pressable testID="backdrop" accessible={false} onPress={onClose} style={StyleSheet.absoluteFill} />
      <Menu testID={testID} open containerStyle={[styles.card, place]}>
        {choices.map(({ title, ...choice }) => (
          <MenuItem key={title} pressableStyle={styles.row} {...choice}>
            <Typography variant="body1" style={styles.text}>
              {title}
            </Typography>
          </MenuItem>
        ))}
      </Menu>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  card: { position: 'absolute', borderWidth: 0 },
  row: { minHeight: menuRowHeight },
  text: { flexShrink: 1 },
});
