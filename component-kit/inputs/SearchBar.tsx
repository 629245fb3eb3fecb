/*
 * Puts a search icon and a text field into a rounded bar and passes the text input's properties
 * through. Searching is left to the caller, who gets the text through handlers such as
 * `onChangeText`.
 */
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';

export type SearchBarProps = TextInputProps;

/** A text field for searching, with a magnifying glass. */
export function SearchBar({ style, ...inputProps }: SearchBarProps) {
  const { colors, typography } = useTheme();
  return (
    <View style={[styles.bar, { backgroundColor: colors.tokens.surface.alternate }]}>
      <Icon color={colors.tokens.icon.secondary}>search</Icon>
      <TextInput
        placeholderTextColor={colors.palette.text.secondary}
        {...inputProps}
        style={[typography.body1, styles.input, { color: colors.tokens.text.primary }, style]}
      />
    </View>
  );
}

/**
 * The radius is half the minimum height of 44, which makes the ends of the bar round.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 22,
  },
  input: { flex: 1, minHeight: 44 },
});
