type Position = { latitude: number; longitude: number };

let current: Position | undefined;

/** For tests: sets the position of the device. Undefined when it is unknown. */
export function setCurrentPosition(position: Position | undefined): void {
  current = position;
}

export async function getCurrentPosition(): Promise<Position> {
  if (!current) throw new Error('There is no position');
  return current;
}
