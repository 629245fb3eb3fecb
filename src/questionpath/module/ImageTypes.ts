/** The code of a picture's format in upload bodies, by the subtype of its MIME type. */
export const ImageTypes = { jpeg: 1, jpg: 1, png: 2 } as const;

const unknownType = 0;

/** Undefined for a format that the backend does not take. */
export function getImageType(mimeType: string | undefined): number | undefined {
  const subtype = mimeType?.split('/')[1];
  return subtype ? (ImageTypes as Readonly<Record<string, number>>)[subtype] : unknownType;
}
