import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** An enumeration with lookups both ways. */
export type Options = Record<string, string | number>;

/** Where each key's number stands in an option string, and the enumeration that names it. */
export type OptionFields = Record<string, readonly [index: number, options: Options]>;

export type OptionNames<Fields extends OptionFields> = {
  [Key in keyof Fields]: keyof Fields[Key][1] | undefined;
};

export function splitOptions(text: string): string[] {
  return text.split(';');
}

/** The whole number at the beginning of a field, whatever follows it. */
export function readNumber(field: string): number | undefined {
  const digits = /^\s*([+-]?\d+)/.exec(field)?.[1];
  return digits === undefined ? undefined : Number(digits);
}

/** The option that a field stands for; none for a number that has no name. */
export function readOption<Enumeration extends Options>(
  key: string,
  field: string,
  options: Enumeration,
): keyof Enumeration | undefined {
  const number = readNumber(field);
  const name = number === undefined ? undefined : options[number];
  if (typeof name === 'string') return name;
  logger.warn(LogFeatures.COMMUNICATION, `ConfigurationReceiver | no option for ${key}: "${field}"`);
  return undefined;
}

/** Reads several fields. One that the string is too short for takes its value from `defaults`. */
export function readOptions<Fields extends OptionFields>(
  text: string,
  fields: Fields,
  defaults: Partial<OptionNames<Fields>>,
): OptionNames<Fields> {
  const values = splitOptions(text);
  const names = Object.entries(fields).map(([key, [index, options]]) => {
    const value = values[index];
    return [key, value === undefined ? defaults[key] : readOption(key, value, options)];
  });
  return Object.fromEntries(names);
}
