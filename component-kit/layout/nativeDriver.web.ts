/**
 * Web builds take this value, as bundlers prefer `.web` files there.
 */
export const nativeDriver = false;
