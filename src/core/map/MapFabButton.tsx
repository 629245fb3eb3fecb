import { Fab } from 'component-kit/basics/Fab';
import { Icon } from 'component-kit/icons/Icon';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface MapFabButtonProps {
  onPress: () => void;
  text: string;
  /** "extended" shows the text, anything else the icon alone. */
  variant: string;
  icon: string;
  /** Takes the button out of its corner, into the normal flow. */
  style?: StyleProp<ViewStyle>;
}

/** Leads from a list to its map and back. The kit's button throws its own shadow. */
export function MapFabButton({ onPress, text, variant, icon, style }: MapFabButtonProps) {
  return (
    <View testID="MapFabButtonView" style={[styles.holder, !style && styles.corner]}>
      <Fab
        testID={`fab-${text}`}
        accessibilityLabel={text}
        variant={variant}
        icon={<Icon type="material">{icon}</Icon>}
        extendedText={text}
        containerStyle={style}
        onPress={onPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  holder: { pointerEvents: 'box-none' },
  corner: { position: 'absolute', bottom: 16, end: 16 },
});
