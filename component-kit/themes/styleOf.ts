import type { ImageStyle, TextStyle, ViewStyle } from 'react-native';

// These functions keep the literal types of a style within the tables of a theme.

export const viewStyle = (style: ViewStyle): ViewStyle => style;

export const textStyle = (style: TextStyle): TextStyle => style;

export const imageStyle = (style: ImageStyle): ImageStyle => style;
