import { toLogText } from '@/core/logging/maskSecrets';
import { outlineOf } from '@/core/logging/outlineOf';

export const httpActions = {
  post: 'POST',
  get: 'GET',
  put: 'PUT',
  delete: 'DELETE',
  patch: 'PATCH',
} as const;

export type HttpAction = (typeof httpActions)[keyof typeof httpActions];

export const httpStatusCodes = {
  internalServerError_500: 500,
  badGateway_502: 502,
  serviceUnavailable_503: 503,
  gatewayTimeout_504: 504,
  validation_400: 400,
  success: 200,
  unAuthorized: 401,
} as const;

export interface ErrorDetail {
  message: string;
  field?: string;
  type?: string;
}

/** The form in which the backend reports a failure. */
export interface ErrorBody {
  message: string;
  errors: ErrorDetail[];
}

/**
 * What came as the body: JSON, nothing, something unreadable such as half of the JSON, or a web page. A page never
 * comes from the backend, but from a server between it and the phone.
 */
export type AnswerForm = 'json' | 'empty' | 'unreadable' | 'page';

/** An answer: its status and its JSON body. A failing answer always has a body that says what went wrong. */
export class HttpResponse<Json = unknown> {
  readonly statusCode: number;
  readonly json?: Json;
  readonly form?: AnswerForm;

  constructor(statusCode: number, json?: Json, form: AnswerForm = json ? 'json' : 'empty') {
    this.statusCode = statusCode;
    this.form = form;
    this.json = json || isStatusOk(statusCode) ? json : (getErrorStatusCode(statusCode) as Json);
  }
}

/** Whether the backend has looked at the request and does not take it: it is wrong, or does not fit what is there. */
export const isDecision = (statusCode: number): boolean => [400, 409, 422].includes(statusCode);

/**
 * The answer, or a 503 in its place when another server has answered for the backend: a maintenance page would pass for
 * a success without data, and a gateway's 404 for "there is none".
 */
export function fromBackend(response: HttpResponse): HttpResponse {
  const { statusCode, form } = response;
  const looksLikeAWord = statusCode < 500 && statusCode !== httpStatusCodes.unAuthorized;
  const isForeign = looksLikeAWord && (form === 'page' || (form === 'unreadable' && !isDecision(statusCode)));
  return isForeign ? new HttpResponse(httpStatusCodes.serviceUnavailable_503) : response;
}

export function isStatusOk(status: number): boolean {
  return status >= 200 && status < 300;
}

export function responseError(message: string, errors: readonly ErrorDetail[] = []): ErrorBody {
  return { message, errors: errors.map(({ message, field, type }) => ({ message, field, type })) };
}

/** The answer for a log line: the ids in its data, or what the backend says about a failure. */
export function describeAnswer({ statusCode, json }: HttpResponse): string {
  if (isStatusOk(statusCode)) return `${statusCode} ${outlineOf(json)}`.trim();
  const { message, errors } = (json ?? {}) as Partial<ErrorBody>;
  return toLogText({ statusCode, message, errors });
}

const unknownError = 'Unknown error to the client';

/** What a failing answer without a body says, by status. */
export function getErrorStatusCode(status: number): ErrorBody {
  switch (status) {
    case 502:
      return responseError('Bad Gateway', [
        { message: 'The service is probably offline, check with the system administrator' },
      ]);
    case 504:
      return responseError('Gateway timeout', [
        {
          message:
            'The server, while acting as a gateway or proxy, did not get a response in time from the upstream server that it needed in order to complete the request. ',
        },
      ]);
    case 403:
      return responseError('Forbidden', [
        {
          message:
            'The client does not have access rights to the content; that is, it is unauthorized, so the server is refusing to give the requested resource.',
        },
      ]);
    default:
      return responseError(unknownError, [{ message: unknownError }]);
  }
}
