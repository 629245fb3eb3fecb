import { lightTheme } from 'component-kit/themes/lightTheme';
import { applyObjectPatch } from 'component-kit/utils/applyObjectPatch';

/** The one theme that the app installs. */
export const customLightTheme = applyObjectPatch(lightTheme, {});
