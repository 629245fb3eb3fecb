const initialOf = (name = '') => name.charAt(0).toUpperCase();

/** The initials of a driver without a picture. */
export const getShortName = (familyName?: string, givenName?: string): string =>
  initialOf(givenName) + initialOf(familyName);
