/** What a map holds, in the order in which it was put in. No map holds nothing. */
export const MapHelper = {
  getValues: <Value>(map?: ReadonlyMap<unknown, Value>): Value[] => [...(map?.values() ?? [])],
  getKeys: <Key>(map?: ReadonlyMap<Key, unknown>): Key[] => [...(map?.keys() ?? [])],
};
