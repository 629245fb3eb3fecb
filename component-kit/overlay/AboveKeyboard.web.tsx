/** Browsers make the page smaller. */
export { View as AboveKeyboard } from 'react-native';
