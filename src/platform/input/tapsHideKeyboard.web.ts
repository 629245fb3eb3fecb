/** In a browser, a tap outside a text field takes the focus from it. */
export const tapsHideKeyboard = {};
