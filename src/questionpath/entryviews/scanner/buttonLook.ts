import { StyleSheet } from 'react-native';

const styles = StyleSheet.create({ label: { fontSize: 16, lineHeight: 24 } });

/** Buttons that a glove can hit, with labels that leave room for what stands beside them. */
export const buttonLook = { size: 'large', width: 'auto', titleStyle: styles.label } as const;
