const initialOf = (name?: string | null) => (name ?? '').charAt(0).toUpperCase();

/** The initials of a driver without a picture. */
export const getShortName = (familyName?: string | null, givenName?: string | null): string =>
  initialOf(givenName) + initialOf(familyName);
