interface Waiting<Instance> {
  resolve(instance: Instance): void;
  reject(error: unknown): void;
}

/** Holds an object that takes time to create, for all its callers. */
export interface InstanceStore<Instance> {
  current?: Instance;
  /** The number of callers since the creation began. */
  count: number;
  resolveHandlers: Waiting<Instance>[];
}

export function getInstanceStore<Instance>(): InstanceStore<Instance> {
  return { current: undefined, count: 0, resolveHandlers: [] };
}

/** The first caller runs `factory`, the others wait for its result. After a failure the next caller tries again. */
export function getInstance<Instance>(
  holder: InstanceStore<Instance>,
  factory: () => Promise<Instance>,
): Promise<Instance> {
  if (holder.current !== undefined) return Promise.resolve(holder.current);
  holder.count += 1;
  const isFirst = holder.count === 1;
  return new Promise((resolve, reject) => {
    holder.resolveHandlers.push({ resolve, reject });
    if (isFirst) void makeInstance(holder, factory);
  });
}

async function makeInstance<Instance>(
  holder: InstanceStore<Instance>,
  factory: () => Promise<Instance>,
): Promise<void> {
  try {
    const instance = await factory();
    holder.current = instance;
    for (const { resolve } of holder.resolveHandlers.splice(0)) resolve(instance);
  } catch (error) {
    holder.count = 0;
    for (const { reject } of holder.resolveHandlers.splice(0)) reject(error);
  }
}
