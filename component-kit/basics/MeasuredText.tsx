/** A text that reports its laid-out lines: on phones the platform does it. */
export { Text as MeasuredText } from 'react-native';
