import { hideKeyboard } from './keyboard';

/** Properties of a view in which a tap that no control takes closes the keyboard. */
export const tapsHideKeyboard = { onStartShouldSetResponder: () => true, onResponderRelease: hideKeyboard };
