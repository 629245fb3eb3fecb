/** Members that say which record it is, of what kind, and what has become of it. */
const isShown = (name: string) => /^(id|type|status)$|(Id|ID|Type|Status)s?$|_id$/.test(name);

/**
 * What a log line says of a request, an answer or a record: its ids, types and statuses. All else may be what people
 * have written, and log files can be mailed. A text is taken for JSON.
 */
export function outlineOf(record: unknown): string {
  const outline = pick(typeof record === 'string' ? parse(record) : record, typeof record === 'number');
  return outline === undefined ? '' : JSON.stringify(outline);
}

function pick(value: unknown, isNamed: boolean): unknown {
  if (!value || typeof value !== 'object') return isNamed ? value : undefined;
  if (Array.isArray(value)) {
    const items = value.map((item) => pick(item, isNamed)).filter((item) => item !== undefined);
    return items.length > 0 ? items : undefined;
  }
  const members = Object.entries(value)
    .map(([name, member]) => [name, pick(member, isShown(name))] as const)
    .filter(([, member]) => member !== undefined);
  return members.length > 0 ? Object.fromEntries(members) : undefined;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
