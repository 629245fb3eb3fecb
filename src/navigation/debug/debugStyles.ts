import { StyleSheet } from 'react-native';

export const debugStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginVertical: 4 },
  column: { gap: 8, marginVertical: 4 },
  text: { fontSize: 12 },
});
