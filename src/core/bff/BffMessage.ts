import { type HttpAction, httpActions } from './HttpResponse';

/** The offline queue sends higher numbers first. */
export const messagePriorities = { low: 0, normal: 1, high: 2 } as const;

export type MessagePriority = (typeof messagePriorities)[keyof typeof messagePriorities];

export interface MessageOptions {
  method: HttpAction;
  headers: Record<string, string>;
  body?: string;
}

/** One request to the driver BFF. */
export class BffMessage {
  /** A path of the route table. The client puts the address of the environment in front of it. */
  route: string;
  /** JSON text. */
  body?: string;
  /** Decides whether the request goes through the offline queue, and who gets the answer. */
  messageType: string;
  /** Not sent: the receivers get it together with the answer. */
  extraData?: unknown;
  httpAction: HttpAction;
  priority: MessagePriority;
  headers?: Record<string, string>;
  /** Milliseconds since 1970. */
  writtenAt = Date.now();
  /** Set right before the request is made. */
  token?: string;
  /** Milliseconds, for an answer so large that a slow line needs longer than usual. */
  answerLimit?: number;
  /**
   * Reports that build on each other, such as the answers of one workflow, name the same sequence. None of them goes
   * out while an earlier one waits.
   */
  sequence?: string;
  /**
   * Reports that tell one story, such as those of a driver's trips, name the same series. They go out in their order
   * too, but one that a sound backend has failed on for an hour no longer stops the later ones.
   */
  series?: string;
  /** For a question about a vehicle. Once the driver has another vehicle, the answer counts as late. */
  vehicleId?: string;
  /** Lets the sender find the request in the queue again. Unique among the driver's requests. */
  requestId?: string;
  /** The sender has the message on the disk, and sends it again when it can be neither queued nor sent. */
  isKeptBySender?: boolean;
  /**
   * For messages that go out every few seconds, and would push all else out of the log: only their failures are logged.
   */
  isRoutine?: boolean;

  constructor(
    route: string,
    body: string | undefined,
    messageType: string,
    extraData: unknown,
    httpAction: HttpAction,
    priority: MessagePriority,
    headers?: Record<string, string>,
  ) {
    this.route = route;
    this.body = body;
    this.messageType = messageType;
    this.extraData = extraData;
    this.httpAction = httpAction;
    this.priority = priority;
    if (headers) this.headers = headers;
  }

  getMessageOptions<FetchOptions extends object>(
    fetchOptions: FetchOptions,
  ): FetchOptions & MessageOptions & { route: string } {
    return {
      ...fetchOptions,
      ...messageOptions(this.httpAction, this.token, this.body, this.headers),
      route: this.route,
    };
  }
}

const actionsWithBody: readonly HttpAction[] = [httpActions.post, httpActions.patch, httpActions.put];

export function messageOptions(
  method: HttpAction,
  token: string | undefined,
  body?: string,
  headers: Record<string, string> = {},
): MessageOptions {
  return {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}`, ...headers },
    ...(actionsWithBody.includes(method) ? { body } : {}),
  };
}
