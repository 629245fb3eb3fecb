/** Makes a queue: its steps run one after the other. A step that waits for a later one never ends. */
export function takeTurns(): <Result>(step: () => Promise<Result>) => Promise<Result> {
  let lastStep: Promise<unknown> = Promise.resolve();
  return (step) => {
    const result = lastStep.then(step);
    lastStep = result.catch(() => undefined);
    return result;
  };
}

/** Rejects when the work has not ended after `limit` milliseconds. The work itself goes on. */
export async function withinTime<Result>(limit: number, work: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`Not done within ${limit} ms`)), limit);
  });
  try {
    return await Promise.race([work, end]);
  } finally {
    clearTimeout(timer);
  }
}
