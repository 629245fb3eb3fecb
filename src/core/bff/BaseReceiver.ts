import { type LogFeature, LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import { describeAnswer, type ErrorBody, type HttpResponse, isStatusOk } from './HttpResponse';

/**
 * Takes the answers to the message types that it names. `extraInfo` is what the sender put into its message: its
 * own object for a request that went out at once, a copy that has been through JSON for one from the queue.
 */
export abstract class BaseReceiver {
  constructor(
    readonly name = 'BaseReceiver',
    readonly logFeature: LogFeature = LogFeatures.COMMUNICATION,
  ) {}

  abstract getMessageTypes(): readonly string[];

  parseMessage(messageType: string, response: HttpResponse, extraInfo?: unknown): void {
    if (isStatusOk(response.statusCode)) this.parseSuccess(messageType, response, extraInfo);
    else this.parseError(messageType, response, extraInfo);
  }

  /**
   * Takes an answer that comes too late, since its driver has signed out or has another vehicle by now. Only ends the
   * waiting for the answer. A receiver without this method gets late answers like all others.
   */
  parseLate?(messageType: string, extraInfo?: unknown): void;

  /**
   * Called when the backend has failed on a request of the queue. The request goes out again later, so screens should
   * stop waiting for its answer.
   */
  parseDelay?(messageType: string, extraInfo?: unknown): void;

  parseSuccess(_messageType: string, _response: HttpResponse, _extraInfo?: unknown): void {}

  parseError(messageType: string, response: HttpResponse, extraInfo?: unknown): void {
    const { message, errors } = (response.json ?? {}) as Partial<ErrorBody>;
    logger.info(
      this.logFeature,
      `${this.name} | parseError message of type: | ${messageType}`,
      describeAnswer(response),
    );
    logger.error(
      this.logFeature,
      `${this.name} | parseError | Message with type ${messageType} | error received`,
      `,status code: ${response.statusCode}`,
      `,message: ${message}`,
      `,Extra info: ${outlineOf(extraInfo)}`,
    );
    if (!Array.isArray(errors)) return;
    for (const [index, error] of errors.entries()) {
      logger.error(
        this.logFeature,
        `${this.name} | parseError | Error ${index + 1}:`,
        `field: ${error?.field} | message: ${error?.message} | type: ${error?.type}`,
      );
    }
  }
}
