/** On phones a drag takes the touch away from the button beneath it. */
export function ignoreClick(): void {}
