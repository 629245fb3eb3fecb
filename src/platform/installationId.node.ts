let current: string | undefined = 'test-installation';

/** For tests: a device that has no id to give. */
export function setInstallationId(id: string | undefined): void {
  current = id;
}

export const getInstallationId = async (): Promise<string | undefined> => current;
