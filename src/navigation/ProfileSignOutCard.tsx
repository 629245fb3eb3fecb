// Placeholder: shows nothing yet.
export function ProfileSignOutCard() {
  return null;
}
