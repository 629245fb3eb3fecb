export type TextValues = Readonly<Record<string, unknown>>;

/** Puts the values in place of "{{name}}". One without a value goes, and with it one of the blanks around it. */
export function fillPlaceholders(text: string, values: TextValues = {}): string {
  return text.replace(/( ?)\{\{([^{}]+)\}\}( ?)/g, (_all, before: string, name: string, after: string) => {
    const value = Object.hasOwn(values, name) ? values[name] : undefined;
    if (value === undefined || value === null) return before && after ? ' ' : before + after;
    return `${before}${value}${after}`;
  });
}
