export interface TouchAreaProps {
  width?: number;
  height?: number;
}

/** On phones `touchMargin` alone widens what can be touched. */
export function TouchArea(_: TouchAreaProps) {
  return null;
}
