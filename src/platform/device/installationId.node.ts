export const getInstallationId = async (): Promise<string | undefined> => 'test-installation';
