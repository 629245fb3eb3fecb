/**
 * Maps two layout names to upper-case values, with the same pairs as `tileLayout` in
 * `TimerProps.ts`.
 */
export const tileLayout = { basic: 'BASIC', big: 'BIG' } as const;
