import type { ImageStyle, TextStyle, ViewStyle } from 'react-native';

// Written through these, the words of a style keep their exact type inside a theme's tables.

export const viewStyle = (style: ViewStyle): ViewStyle => style;

export const textStyle = (style: TextStyle): TextStyle => style;

export const imageStyle = (style: ImageStyle): ImageStyle => style;
