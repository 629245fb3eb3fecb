/** The fields of a request's body, whether it came as JSON or as a form. */
export function fieldsOf(body: unknown): Record<string, unknown> {
  if (typeof body === 'string') return Object.fromEntries(new URLSearchParams(body));
  return typeof body === 'object' && body !== null ? (body as Record<string, unknown>) : {};
}
