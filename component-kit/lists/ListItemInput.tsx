import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { useTheme } from '../themes/useTheme';

export interface ListItemInputProps extends TextInputProps {
  containerStyle?: StyleProp<ViewStyle>;
  inputContainerStyle?: StyleProp<ViewStyle>;
}

/** A text field at the end of a row. */
export function ListItemInput({
  containerStyle,
  inputContainerStyle,
  style,
  ...inputProps
}: ListItemInputProps) {
  const { ListItemInput: styles, typography, colors } = useTheme();
  return (
    <View style={[styles.containerStyle, { flex: 1 }, containerStyle]}>
      <View
        style={[
          styles.inputContainerStyle,
          { borderColor: colors.tokens.border.secondary.default },
          inputContainerStyle,
        ]}
      >
        <TextInput
          {...inputProps}
          style={[typography.body1, ownStyles.input, { color: colors.tokens.text.primary }, style]}
        />
      </View>
    </View>
  );
}

const ownStyles = StyleSheet.create({
  // The touch area reaches further up than the text, which stays on its line.
  input: { textAlign: 'right', paddingTop: 24, marginTop: -24 },
});
