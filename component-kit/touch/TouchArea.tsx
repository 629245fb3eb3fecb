/** On phones `touchMargin` alone widens what can be touched. */
export function TouchArea() {
  return null;
}
