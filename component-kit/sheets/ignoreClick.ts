/** Not needed on phones, where a drag takes the touch from the button. */
export function ignoreClick(): void {}
