/**
 * Serves as constants and, under the same name, as their type.
 */
export const LinkTypes = { url: 'url', latlng: 'latlng' } as const;

export type LinkTypes = (typeof LinkTypes)[keyof typeof LinkTypes];
