/** Stands for "no parent". The office sends its largest 64-bit number, which becomes this one in JavaScript. */
export const MAX_LONG = 2 ** 64;
/** Stands for "no order". */
export const MAX_JS_INDEX = 2 ** 32 - 1;

export const dateFormat = 'ddd DD/MM HH:mm';
export const dateFormat2 = 'DD/MM/YYYY HH:mm';

const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];

/** The letters of the places on lists and maps: A to Z, then AA to ZZ. */
export const alphabetsForIcons: readonly string[] = [
  ...letters,
  ...letters.flatMap((first) => letters.map((second) => first + second)),
];
