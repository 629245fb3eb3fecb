import { Fab } from 'component-kit/basics/Fab';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';

interface FabButtonProps {
  onPress: () => void;
  text: string;
  icon: string;
  accessibilityLabel: string;
}

/** A button that floats over the end of a page. */
export function FabButton({ onPress, text, icon, accessibilityLabel }: FabButtonProps) {
  return (
    <View testID={`FabButton_${accessibilityLabel}`} style={styles.corner}>
      <Fab
        testID={`fab-${accessibilityLabel}`}
        accessibilityLabel={text}
        variant="extended"
        icon={<Icon type="material">{icon}</Icon>}
        extendedText={text}
        onPress={onPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({ corner: { position: 'absolute', bottom: 16, end: 16 } });
