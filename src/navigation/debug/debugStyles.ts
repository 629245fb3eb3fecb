import { StyleSheet } from 'react-native';

export const debugStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, marginVertical: 4 },
  column: { gap: 4 },
  text: { fontSize: 12 },
});
