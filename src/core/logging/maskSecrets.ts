import { secretFieldNames } from './secretFields';
import { shortenText } from './shortenText';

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

/** The value as JSON with "..." in place of every secret, and with the beginning of long texts only. */
export function toLogText(value: unknown): string {
  const text = JSON.stringify(value, (name, member) => {
    if (isSecret(name, member)) return mask;
    if (member instanceof Error) return describeError(member);
    return typeof member === 'string' ? maskText(shortenText(member)) : member;
  });
  return text ?? String(value);
}

/** JSON knows nothing of an error but the fields that its class adds. */
export function describeError(error: Error): string {
  const { name: _name, ...fields } = error as Error & Record<string, unknown>;
  const text = maskText(shortenText(String(error)));
  return Object.keys(fields).length > 0 ? `${text} ${toLogText(fields)}` : text;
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
