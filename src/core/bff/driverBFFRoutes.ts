type PathValue = string | number;

/**
 * Joins a path. Every value goes in percent-encoded, so that a licence plate typed by the driver can neither
 * change the path nor add to the query. Callers hand over the plain value.
 */
function path(fixedParts: TemplateStringsArray, ...values: PathValue[]): string {
  return String.raw({ raw: fixedParts }, ...values.map((value) => encodeURIComponent(value)));
}

/** Every request path of the app. Paths belong to the driver BFF unless a comment names another service. */
export const driverBFFRoutes = {
  status: '/status',
  drivingTimes: '/v1/drivers/me/drivingtimes',
  restingTimes: '/v1/drivers/me/restingtimes',
  activities: '/v1/actions',
  linkVehicle: '/v1/drivers/me/login',
  unlinkVehicle: '/v1/drivers/me/logout',
  authenticateVehicle: '/v1/drivers/pushaccess/authenticatevehicle',
  subscribeFeature: '/v1/drivers/pushaccess/subscribe',
  keepChannelAlive: '/v1/drivers/pushaccess/keepchannelalive',
  loginSession: '/v1/drivers/me/loginSession',
  instructionsets: '/v1/instructionsets',
  questionPathFeedback: '/v1/actions/questionpathfeedback',
  closeQuestionPath: '/v1/actions/closequestionpath',
  sendMessage: '/v2/api/messages/send',
  getMessages: '/v2/api/messages/users',
  messageDetail: '/v1/api/messages',
  messagesCount: '/v1/api/messages/counts',
  registerSNS: '/v1/api/notifications/register',
  readMessage: '/v1/api/messages/read',
  favoriteMessage: '/v1/api/messages/favorite',
  deleteMessage: '/v1/api/messages/delete',
  addressbook: '/v1/drivers/me/addressbook',
  revokeSNS: '/v1/api/notifications/revoke',
  requestSyncPlanning: '/v1/api/planning/syncplanning',
  replyOnSyncPlanning: '/v1/api/planning/replyonsyncplanning',
  updatePlanning: '/v1/api/planning/updatePlanning',
  getConfig: '/v1/drivers/me/settings',
  updateStatus: '/v2/api/messages/update',
  connectTrailer: '/v1/trailers/connect',
  disconnectTrailer: '/v1/trailers/disconnect',
  startConsultation: '/v1/api/planning/consultation',
  logLine: '/v1/device/logline',
  createPlanningItem: '/v1/api/planning/createPlanningItem',
  uploadDocImage: '/v1/actions/docscans/upload',
  sendLocation: '/v1/api/statusresponses/create',
  sendDiagnostics: '/v1/drivers/me/sensorsData',
  /** On the identity provider. */
  auth0: '/oauth/token',
  /** On the user-management service. */
  changePassword: (accountId: PathValue) => path`/v1/accounts/${accountId}/password`,
  logFile: '/v1/device/logfile',
  /** On the identity provider. */
  sendResetPasswordLink: '/dbconnections/change_password',
  getVehiclesForOrganisation: (organisationId: PathValue) => path`/v2/api/assets/${organisationId}`,
  linkQilVehicle: '/v2/api/action/link',
  unlinkQilVehicle: '/v2/api/action/unlink',
  activityHistory: ({ driverId, from, until }: Record<'driverId' | 'from' | 'until', PathValue>) =>
    path`/v3/drivers/${driverId}/activities?from=${from}&until=${until}`,
  activityUpdate: '/v2/api/activity/update',
  sendInUseVehicleRequest: '/v1/drivers/pushaccess/requestAccessForInuseVehicle',
  serviceTimes: '/v2/api/remainingTimes',
  userList: (offset: PathValue) => path`/v2/api/organizations/users?limit=250&offset=${offset}`,
  getSettingConfiguration: '/v2/api/preferences/',
  updatePreferences: '/v2/api/update/preferences',
  getDriverStatus: '/v2/api/driverStatus/',
  searchVehicles: ({ offset, licensePlate }: Record<'offset' | 'licensePlate', PathValue>) =>
    path`/v2/api/searchAssets/?offset=${offset}&licensePlate=${licensePlate}`,
  getAssetDetail: '/v2/api/assetDetail/',
  getAssetsByIds: '/v2/api/details/assetsByIds',
  /** On the chat service. */
  mfDecryptApi: '/users/delivered',
  getBestRoute: '/v2/api/tolmar/getRoute',
  ecoTrips: ({
    driverId,
    startTime,
    endTime,
    limit,
  }: Record<'driverId' | 'startTime' | 'endTime' | 'limit', PathValue>) =>
    path`/v2/api/trips?driverId=${driverId}&startDate=${startTime}&endDate=${endTime}&limit=${limit}`,
  rank: ({ driverId, startTime, endTime }: Record<'driverId' | 'startTime' | 'endTime', PathValue>) =>
    path`/v2/api/rank?driverId=${driverId}&startDate=${startTime}&endDate=${endTime}`,
  getLegs: ({ driverId, limit, offset, sort }: Record<'driverId' | 'limit' | 'offset' | 'sort', PathValue>) =>
    path`/v3/drivers/${driverId}/legs?limit=${limit}&offset=${offset}&sort=${sort}`,
  getLegsByAssetId: ({
    driverId,
    assetId,
    limit,
    offset,
    sort,
  }: Record<'driverId' | 'assetId' | 'limit' | 'offset' | 'sort', PathValue>) =>
    path`/v3/drivers/${driverId}/assets/${assetId}/legs?limit=${limit}&offset=${offset}&sort=${sort}`,
  getLegByLegId: ({ tripId, legId }: Record<'tripId' | 'legId', PathValue>) =>
    path`/v3/trips/${tripId}/legs/${legId}`,
  updateTripLegFeedback: ({ tripId, legId }: Record<'tripId' | 'legId', PathValue>) =>
    path`/v2/trips/${tripId}/legs/${legId}/feedback`,
  mirrorFlyLoginAPI: '/v2/api/mirrorFlyLogin',
  deleteBroadCastAPI: '/v2/api/mirrorFlyDeleteBroadcastTable',
  updateTripActionFeedback: ({
    tripId,
    legId,
    missionId,
    instanceId,
  }: Record<'tripId' | 'legId' | 'missionId' | 'instanceId', PathValue>) =>
    path`/v2/trips/${tripId}/legs/${legId}/missions/${missionId}/actions/${instanceId}/feedback`,
  fetchWorkflowById: (workflowId: PathValue) => path`/v2/workflows/${workflowId}`,
  userDetails: (userId: PathValue) => path`/v2/api/users?userId=${userId}`,
  updateQPFeedback: (workflowId: PathValue) => path`/v2/workflows/${workflowId}/feedback`,
  activityDefinitionsV3: '/v3/activity-definitions',
  startActivity: (assetId: PathValue) => path`/v1/assets/${assetId}/activities`,
} as const;

/** Message type of a position report. */
export const locationActionTypes = { setLocation: 'SET_LOCATION' } as const;
