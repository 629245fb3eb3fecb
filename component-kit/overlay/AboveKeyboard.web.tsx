/** Browsers reduce the size of the page instead. */
export { View as AboveKeyboard } from 'react-native';
