// Placeholder: shows nothing yet.
export function MainScreenPopups() {
  return null;
}
