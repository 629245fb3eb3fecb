import { StyleSheet } from 'react-native';
/** Styles that the pages of the chat share. */
export const messagingListStyles = StyleSheet.create({
  page: { flex: 1 },
  /** Grows, so that an empty view can stand in its middle. */
  listContent: { flexGrow: 1 },
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  /** At the lower edge. Touches beside the snack bar reach the page. */
  snackbarPlace: { position: 'absolute', start: 16, end: 16, bottom: 16, pointerEvents: 'box-none' },
  snackbar: { bottom: 0, maxWidth: '100%', elevation: 7 },
});
