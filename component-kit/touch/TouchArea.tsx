/** Not needed on phones, where `touchMargin` is enough. */
export function TouchArea() {
  return null;
}
