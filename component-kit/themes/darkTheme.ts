import { applyObjectPatch } from '../utils/applyObjectPatch';
import { themeRegistry } from './themeRegistry';

/** Changes only two colours and has no palette. No component can be rendered with it yet. */
export const darkTheme = applyObjectPatch(themeRegistry, {
  colors: { primary: '#337CBB', disabled: '#5F5F5F' },
});
