import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { failureText } from '@/core/utils/failures';
import { StatusCode } from './state/chatCodes';

export const chatLog = {
  debug: (...parts: unknown[]) => logger.debug(LogFeatures.MESSAGING2, ...parts),
  info: (...parts: unknown[]) => logger.info(LogFeatures.MESSAGING2, ...parts),
  warn: (...parts: unknown[]) => logger.warn(LogFeatures.MESSAGING2, ...parts),
  error: (...parts: unknown[]) => logger.error(LogFeatures.MESSAGING2, ...parts),
};

/** Logs how a call of the chat service has ended, and tells whether it has succeeded. */
export function logOutcome(operation: string, result: { statusCode: number } | undefined): boolean {
  const isSuccess = result?.statusCode === StatusCode.SUCCESS;
  chatLog.debug(`Messaging SDK ${operation} |`, isSuccess ? 'Success ' : 'FAILED ', result?.statusCode);
  return isSuccess;
}

/** Logs the failure of work that nobody waits for. */
export function inBackground(name: string, work: Promise<unknown>): void {
  work.catch((error: unknown) => chatLog.error(`${name} | exception | `, failureText(error)));
}
