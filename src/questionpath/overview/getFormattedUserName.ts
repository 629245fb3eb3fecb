/** "john.doe" is shown as "John Doe ", with a blank after each part. */
export function getFormattedUserName(name: string | undefined): string {
  if (!name) return '';
  return name
    .split('.')
    .map((part) => `${part.charAt(0).toUpperCase()}${part.slice(1)} `)
    .join('');
}
