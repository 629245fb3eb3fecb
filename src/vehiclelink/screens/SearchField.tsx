import { IconButton } from 'component-kit/basics/IconButton';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import type { Ref } from 'react';
import { StyleSheet, type TextInputInstance } from 'react-native';
import { toPlainDigits } from '@/core/utils/toPlainDigits';

export interface SearchFieldProps {
  text: string;
  placeholder: string;
  onChange: (text: string) => void;
  onClear: () => void;
  inputRef?: Ref<TextInputInstance>;
}

export function SearchField({ text, placeholder, onChange, onClear, inputRef }: SearchFieldProps) {
  return (
    <TextField
      testID="searchField"
      placeholder={placeholder}
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="search"
      inputRef={inputRef}
      value={text}
      onChangeText={(typed) => onChange(toPlainDigits(typed))}
      startAdornment={<Icon>search</Icon>}
      endAdornment={
        text !== '' && (
          <IconButton testID="clearSearch" onPress={onClear}>
            <Icon>close</Icon>
          </IconButton>
        )
      }
      containerStyle={styles.field}
    />
  );
}

const styles = StyleSheet.create({ field: { marginHorizontal: 16, marginTop: 16 } });
