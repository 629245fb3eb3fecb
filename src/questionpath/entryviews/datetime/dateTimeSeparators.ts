/** What stands between the parts of a date, of a time, and between the two. */
export const dateTimeSeparators = { dateSeparator: '-', timeSeparator: '.', dateTimeSeparator: ' ' } as const;
