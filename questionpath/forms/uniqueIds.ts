type IdSource = () => string;

let createId: IdSource = () => {
  throw new Error('Nobody has named a source of unique ids.');
};

/** The app names what gives a text that no other call has ever given. */
export function setUniqueIdSource(source: IdSource): void {
  createId = source;
}

export const getUniqueId = (): string => createId();
