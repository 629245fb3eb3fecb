/** The font families that the app has to load under exactly these names. */
export const Fonts = {
  noto_regular: 'NotoSans-Regular',
  noto_bold: 'NotoSans-Bold',
  noto_semiBold: 'NotoSans-SemiBold',
  noto_boldItalic: 'NotoSans-BoldItalic',
  noto_italic: 'NotoSans-Italic',
  noto_medium: 'NotoSans-Medium',
  icon: 'icomoon',
} as const;
