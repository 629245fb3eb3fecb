type IdSource = () => string;

let createId: IdSource = () => {
  throw new Error('Nobody has named a source of unique ids.');
};

/** To be called once by the app. The source must never give the same text twice. */
export function setUniqueIdSource(source: IdSource): void {
  createId = source;
}

export const getUniqueId = (): string => createId();
