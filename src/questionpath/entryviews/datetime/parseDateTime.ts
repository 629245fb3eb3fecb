/** The instant that the text names in the format, in device time. Nothing for a day or a time that does not exist. */
export function parseDateTime(text: string, format: string): Date | undefined {
  const values = text.split(/[-., ]+/);
  const parts = new Map(
    (format.match(/yyyy|MM|DD|HH|mm/g) ?? []).map((part, index) => {
      const value = values[index] ?? '';
      return [part, /^\d+$/.test(value) ? Number(value) : Number.NaN];
    }),
  );
  const now = new Date();
  const {
    yyyy = now.getFullYear(),
    MM = now.getMonth() + 1,
    DD = now.getDate(),
    HH = 0,
    mm = 0,
  }: Record<string, number> = Object.fromEntries(parts);
  const date = new Date(yyyy, MM - 1, DD, HH, mm);
  const isSame = date.getMonth() === MM - 1 && date.getDate() === DD && HH < 24 && mm < 60;
  return isSame ? date : undefined;
}
