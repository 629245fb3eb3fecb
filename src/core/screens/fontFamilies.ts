/** For style tables. The kit holds the names, since its own texts are set in the same fonts. */
export { Fonts as fontFamilies } from 'component-kit/themes/Fonts';
