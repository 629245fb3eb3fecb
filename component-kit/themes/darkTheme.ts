import { applyObjectPatch } from '../utils/applyObjectPatch';
import { themeRegistry } from './themeRegistry';

/** Changes two colours only and has no palette, so no component can be drawn with it yet. */
export const darkTheme = applyObjectPatch(themeRegistry, {
  colors: { primary: '#337CBB', disabled: '#5F5F5F' },
});
