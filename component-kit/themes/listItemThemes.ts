// Placeholder: the styles of this part are not written yet.
export const listItemTheme = {};

export const listItemButtonGroupTheme = {};

export const listItemCheckBoxTheme = {};

export const listItemChevronTheme = {};

export const listItemContentTheme = {};

export const listItemInputTheme = {};

export const listItemSubtitleTheme = {};

export const listItemTitleTheme = {};
