// Placeholder: the styles of this part are not written yet.
export const labelCircularProgressTheme = {};
