/** Phones run animations of transforms beside the app's own work; a browser has no such driver. */
export const nativeDriver = true;
