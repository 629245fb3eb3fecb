let isNew = false;

/** For tests: the driver crosses into another time zone. */
export function enterTimeZone(): void {
  isNew = true;
}

export function hasNewTimeZone(): boolean {
  const answer = isNew;
  isNew = false;
  return answer;
}
