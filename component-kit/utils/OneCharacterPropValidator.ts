type PropValidator = (
  props: Readonly<Record<string, unknown>>,
  propName: string,
  componentName: string,
) => Error | null;

/** Accepts only a text of one character, as a letter of the icon font. */
export const OneCharacterPropValidator: PropValidator = (props, propName, componentName) => {
  const value = props[propName];
  if (typeof value === 'string' && [...value].length === 1) return null;
  return new Error(`${componentName}: "${propName}" must be a text of one character.`);
};

/** The same for an optional property. */
export const OneCharacterPropValidatorOptional: PropValidator = (props, propName, componentName) =>
  props[propName] === undefined || props[propName] === null
    ? null
    : OneCharacterPropValidator(props, propName, componentName);
