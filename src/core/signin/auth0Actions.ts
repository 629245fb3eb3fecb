/**
 * Everything that signs a driver in and out, for pages and features. The modules that are named here import one
 * another directly and never this file.
 */
export { linkVehicle } from '../vehiclelink/linkVehicle';
export { unlinkVehicle } from '../vehiclelink/unlinkVehicle';
export { beginLogOutQP } from './beginLogOutQP';
export { beginLogout } from './beginLogout';
export { changePasswordAuthentication } from './changePasswordAuthentication';
export { createAuth0Client } from './createAuth0Client';
export { getAccessToken } from './getAccessToken';
export { getTokenForChangePasswordAuth } from './getTokenForChangePasswordAuth';
export { initAuth0 } from './initAuth0';
export { login } from './login';
export { logout } from './logout';
export { normalizeCredentials } from './normalizeCredentials';
export { clearRefreshToken, saveRefreshToken } from './refreshToken';
export { resetPasswordLink } from './resetPasswordLink';
export { sendPendingUnlink } from './sendPendingUnlink';
export { socialLogin } from './socialLogin';
export * from './state/sessionActions';
export { unlinkQilVehicle } from './unlinkQilVehicle';
export { updateSelectedAppVersion } from './updateSelectedAppVersion';
export { validatePassword } from './validatePassword';
export { validateUserEnvironments } from './validateUserEnvironments';
