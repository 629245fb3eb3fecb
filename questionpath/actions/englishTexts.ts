type TextLookup = (textId: number) => string | undefined;

let lookUpText: TextLookup = () => undefined;

/** To be called once by the app, which keeps the English texts of the instruction set. */
export function setEnglishTextLookup(lookup: TextLookup): void {
  lookUpText = lookup;
}

export function getEnglishText(textId: number): string | undefined {
  if (textId === 0) throw new Error("Can't retrieve texts with id = 0.");
  return lookUpText(textId);
}
