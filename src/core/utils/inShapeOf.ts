import { isPlainRecord } from 'component-kit/utils/isPlainRecord';

/**
 * The value, with the default wherever a list or a record is missing, or an object stands in the place of a text, a
 * number or a flag. Fields that the defaults do not name are kept. So is any value whose default is an empty text,
 * which may only mean "none yet", as for a vehicle.
 */
export function inShapeOf<Shape>(defaults: Shape, value: unknown): Shape {
  const isObject = typeof value === 'object' && value !== null;
  if (Array.isArray(defaults)) return (Array.isArray(value) ? value : defaults) as Shape;
  if (isPlainRecord(defaults)) {
    if (!isObject || Array.isArray(value)) return defaults;
    // Instances of classes look after themselves.
    if (!isPlainRecord(value)) return value as Shape;
    const fields = Object.entries(defaults).map(([name, field]) => [name, inShapeOf(field, value[name])]);
    return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) };
  }
  const isScalar = defaults !== '' && ['string', 'number', 'boolean'].includes(typeof defaults);
  return (isScalar && isObject ? defaults : value) as Shape;
}
