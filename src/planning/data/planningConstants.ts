/** Stands for "no parent". The back office sends its largest 64-bit number, which reads as this one. */
export const MAX_LONG = 2 ** 64;
/** Stands for "no order". */
export const MAX_JS_INDEX = 2 ** 32 - 1;

export const dateFormat = 'ddd DD/MM HH:mm';
export const dateFormat2 = 'DD/MM/YYYY HH:mm';

const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];

/** What marks the places on lists and maps: A to Z, then AA to ZZ. */
export const alphabetsForIcons: readonly string[] = [
  ...letters,
  ...letters.flatMap((first) => letters.map((second) => first + second)),
];
