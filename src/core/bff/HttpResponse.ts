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

/** An answer: its status and its JSON body. A failing answer always has a body that says what went wrong. */
export class HttpResponse<Json = unknown> {
  readonly statusCode: number;
  readonly json?: Json;

  constructor(statusCode: number, json?: Json) {
    this.statusCode = statusCode;
    this.json = json || isStatusOk(statusCode) ? json : (getErrorStatusCode(statusCode) as Json);
  }
}

export function isStatusOk(status: number): boolean {
  return status >= 200 && status < 300;
}

export function responseError(message: string, errors: readonly ErrorDetail[] = []): ErrorBody {
  return { message, errors: errors.map(({ message, field, type }) => ({ message, field, type })) };
}

const unknownError = 'Unknown error to the client';

/** What a failing answer without a body says, by status. */
function getErrorStatusCode(status: number): ErrorBody {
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
