/** A browser takes the focus from a text field by itself when something else is tapped. */
export const tapsHideKeyboard = {};
