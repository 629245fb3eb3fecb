/** Steps that are handed to the same queue run one after the other. A step that waits for a later one never ends. */
export function takeTurns(): <Result>(step: () => Promise<Result>) => Promise<Result> {
  let lastStep: Promise<unknown> = Promise.resolve();
  return (step) => {
    const result = lastStep.then(step);
    lastStep = result.catch(() => undefined);
    return result;
  };
}
