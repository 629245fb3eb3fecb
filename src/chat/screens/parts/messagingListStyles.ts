import { StyleSheet } from 'react-native';
/** What the pages of the chat have in common. */
export const messagingListStyles = StyleSheet.create({
  page: { flex: 1 },
  /** Grows, so that an empty view can stand in its middle. */
  listContent: { flexGrow: 1 },
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  /** Runs along the lower edge, and lets touches through to the page. */
  snackbarPlace: { position: 'absolute', start: 16, end: 16, bottom: 16, pointerEvents: 'box-none' },
  snackbar: { bottom: 0, maxWidth: '100%', elevation: 7 },
});
