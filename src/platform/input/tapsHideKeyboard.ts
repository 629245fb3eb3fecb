import { hideKeyboard } from './keyboard';

/** Properties of a view that close the keyboard when the driver taps outside all controls. */
export const tapsHideKeyboard = { onStartShouldSetResponder: () => true, onResponderRelease: hideKeyboard };
