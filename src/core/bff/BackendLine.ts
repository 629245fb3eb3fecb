import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { failureText } from '@/core/utils/failures';
import { mayTake } from '@/core/utils/longWaits';
import type { BffMessage } from './BffMessage';
import { bffTimes } from './bffTimes';
import { driverBFFRoutes } from './driverBFFRoutes';
import { HttpClient, type RetryRule } from './HttpClient';
import { fromBackend, type HttpResponse, httpStatusCodes, isStatusOk } from './HttpResponse';
import { UnsendableError } from './sendFailures';
import { claimsToBeOnTime, dateLateReport } from './timedReports';

/**
 * Gives the access token. `refused` is the token that the backend has just refused: a new one is fetched if possible.
 */
export type TokenCallBack = (refused?: string) => Promise<string | undefined>;

/** Returns the complete body for the message. */
export type BodyCompleter = (message: BffMessage) => string;

const { badGateway_502, gatewayTimeout_504, unAuthorized } = httpStatusCodes;

interface Terms {
  /** Throws when the token would be that of another driver. */
  assertDriver?: () => void;
  /** Once this is true, the request is not repeated any more. */
  isGivenUp?: () => boolean;
  /** In milliseconds. */
  timeLimit?: number;
}

/** Statuses of a gateway that cannot reach the backend. */
export const retryOnErrors: readonly number[] = [badGateway_502, gatewayTimeout_504];
export const numberOfRetries = 3;

/**
 * Makes the requests, each with the driver's token. An answer of another server does not count as the backend's own.
 */
export class BackendLine {
  getTokenCallBack?: TokenCallBack;
  private readonly client = new HttpClient();
  private readonly bodyCompleters = new Map<string, BodyCompleter>();
  private readonly fetchOptions: RetryRule = {
    retryOn: (attempt, _failure, response) => {
      if (!response || !retryOnErrors.includes(response.status)) return false;
      logger.info(LogFeatures.COMMUNICATION, 'BFFClient | fetch | communication issues, try: ', attempt);
      return attempt + 1 < numberOfRetries;
    },
    retryDelay: waitAfter,
  };

  completeBodiesOf(messageType: string, complete: BodyCompleter): void {
    this.bodyCompleters.set(messageType, complete);
  }

  /** Makes a request that must not be lost. */
  async requestReport(message: BffMessage, assertDriver: () => void): Promise<HttpResponse> {
    const response = await this.requestInTime(message, assertDriver);
    if (response.statusCode !== unAuthorized) return response;
    // The token may have run out on the way. The request is repeated only with a new one.
    const refused = message.token;
    return (await this.getTokenCallBack?.(refused)) === refused
      ? response
      : this.request(message, { assertDriver });
  }

  /**
   * A report that says "just now" has `onTime` for its answer. After that it is sent again, with the time of the step.
   */
  private async requestInTime(message: BffMessage, assertDriver: () => void): Promise<HttpResponse> {
    dateLateReport(message);
    if (!claimsToBeOnTime(message)) return this.request(message, { assertDriver });
    try {
      return await this.request(message, { assertDriver, timeLimit: bffTimes.onTime });
    } catch (failure) {
      dateLateReport(message);
      if (claimsToBeOnTime(message)) throw failure;
      return this.request(message, { assertDriver });
    }
  }

  async request(
    message: BffMessage,
    { assertDriver, isGivenUp, timeLimit = answerLimitFor(message) }: Terms,
  ): Promise<HttpResponse> {
    message.token = await this.getTokenCallBack?.();
    assertDriver?.();
    // Fetching the token may have taken long.
    if (assertDriver) dateLateReport(message);
    const { isRoutine } = message;
    const options = message.getMessageOptions({ ...this.fetchOptions, timeLimit, isRoutine, isGivenUp });
    const complete = this.bodyCompleters.get(message.messageType);
    try {
      if (complete) options.body = complete(message);
    } catch (error) {
      throw new UnsendableError(`${message.messageType} cannot be completed: ${failureText(error)}`);
    }
    const answer = this.client.call(message.route, options, message.extraData);
    return fromBackend(await mayTake(bffTimes.normalAnswer + timeToSend(message), answer));
  }

  async checkStatus(address: string): Promise<true> {
    try {
      const url = address + driverBFFRoutes.status;
      const response = await this.client.get(url, { timeLimit: bffTimes.answerLimit });
      if (isStatusOk(response.statusCode) && response.form !== 'page') return true;
      throw new Error(
        `BFF Client | checkStatus | check status failed, status code: ${response.statusCode} ${toLogText(response)}`,
      );
    } catch (error) {
      logger.warn(LogFeatures.COMMUNICATION, 'BFFClient | checkStatus returned error: ', error);
      throw new Error(`BFF Client | checkStatus | check status failed, Error: ${failureText(error)}`);
    }
  }
}

export function waitAfter(attempt: number): number {
  return bffTimes.retryWait * 2 ** (attempt + 1);
}

function answerLimitFor(message: BffMessage): number {
  return (message.answerLimit ?? bffTimes.answerLimit) + timeToSend(message);
}

/** Milliseconds that the body needs on a slow line. */
const timeToSend = ({ body = '' }: BffMessage): number =>
  Math.ceil(body.length / 1024) * bffTimes.answerLimitPerKilobyte;
