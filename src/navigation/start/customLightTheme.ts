/** The one theme that the app installs. */
export { lightTheme as customLightTheme } from 'component-kit/themes/lightTheme';
