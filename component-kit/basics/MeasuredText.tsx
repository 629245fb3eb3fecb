/** A text that reports its lines, which phones do themselves. */
export { Text as MeasuredText } from 'react-native';
