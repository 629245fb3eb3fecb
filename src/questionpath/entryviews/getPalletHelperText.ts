/** "amount loaded" is short "Loaded" beside a field of a pallet row. */
export function getPalletHelperText(text: string | undefined): string | undefined {
  const [first, second] = text?.trim().split(/\s+/) ?? [];
  return second ? second.charAt(0).toUpperCase() + second.slice(1) : first;
}
