let hasEnded = false;

/** For tests that end the app: whatever the old process still does must not reach the disk. */
export function leaveDisk(): void {
  hasEnded = true;
}

/** Never resolves once the process has ended. */
export async function onDisk<Result>(access: () => Result): Promise<Result> {
  return hasEnded ? new Promise(() => {}) : access();
}
