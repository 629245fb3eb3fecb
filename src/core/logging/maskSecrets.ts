import { secretFieldNames } from './secretFields';

const mask = '...';
const secretNames = new Set(secretFieldNames.map((name) => name.toLowerCase()));
/** A member that holds a secret, in JSON text: its name with the colon, and its value. */
const secretMember = new RegExp(
  `(\\\\*"(?:${secretFieldNames.join('|')})\\\\*"\\s*:\\s*)(\\\\+"[^"]*"?|"(?:[^"\\\\]|\\\\.)*"?|[^\\s,{}[\\]"\\\\]+)`,
  'gi',
);

/**
 * A copy of the value with "..." in place of every secret, also where a text holds JSON. Everything else stays
 * as it is.
 */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return maskText(value);
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (!value || typeof value !== 'object' || 'toJSON' in value) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      isSecret(name, member) ? mask : maskSecrets(member),
    ]),
  );
}

/** The value as JSON with "..." in place of every secret. */
export function toLogText(value: unknown): string {
  const text = JSON.stringify(value, (name, member) => {
    if (isSecret(name, member)) return mask;
    return typeof member === 'string' ? maskText(member) : member;
  });
  return text ?? String(value);
}

function isSecret(name: string, member: unknown): boolean {
  return member !== undefined && member !== null && member !== '' && secretNames.has(name.toLowerCase());
}

function maskText(text: string): string {
  if (!text.includes('"') || text.search(secretMember) < 0) return text;
  const start = text.search(/[[{]/);
  try {
    return text.slice(0, start) + toLogText(JSON.parse(text.slice(start)));
  } catch {
    // JSON that was cut off or has words behind it.
    return text.replace(secretMember, `$1"${mask}"`);
  }
}
