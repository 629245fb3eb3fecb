export const avatarTheme = {
  sizes: { small: 32, medium: 40, large: 56 },
  /** The mark on a picture that can be changed. */
  editSizes: { small: 16, medium: 20, large: 24 },
};
