// Placeholder: shows nothing yet.
export function SignoutQueueDialog() {
  return null;
}
