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
  gatewayTimeout_504: 504,
  validation_400: 400,
  success: 200,
  unAuthorized: 401,
} as const;
