let isNew = false;

/** For tests: the driver crosses a border. */
export function enterTimeZone(): void {
  isNew = true;
}

export function hasNewTimeZone(): boolean {
  const answer = isNew;
  isNew = false;
  return answer;
}
