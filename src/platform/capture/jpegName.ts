/** The name of a picture that was written anew, which is always as a JPEG. */
export const jpegName = (name: string): string => `${name.replace(/\.\w+$/, '')}.jpg`;
