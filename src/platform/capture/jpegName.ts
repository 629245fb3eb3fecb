/** The name of a picture that was saved again, which always makes it a JPEG. */
export const jpegName = (name: string): string => `${name.replace(/\.\w+$/, '')}.jpg`;
