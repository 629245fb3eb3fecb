/**
 * Everything that signs a driver in and out, and links a vehicle by its code, for pages and features. The modules that
 * are named here import one another directly and never this file.
 */
export { linkVehicle } from './linkVehicle';
export { login } from './login';
export { normalizeCredentials } from './normalizeCredentials';
export { changePasswordAuthentication } from './password/changePasswordAuthentication';
export { getTokenForChangePasswordAuth } from './password/requestPasswordChangeToken';
export { resetPasswordLink } from './password/resetPasswordLink';
export { validatePassword } from './password/validatePassword';
export { createAuth0Client } from './provider/createAuth0Client';
export { initAuth0 } from './provider/initAuth0';
export { beginLogOutQP } from './signout/beginLogOutQP';
export { beginLogout } from './signout/beginLogout';
export { logout } from './signout/logout';
export { sendPendingUnlink } from './signout/sendPendingUnlink';
export { unlinkQilVehicle } from './signout/unlinkQilVehicle';
export { socialLogin } from './socialLogin';
export * from './state/authActions';
export { getAccessToken } from './tokens/getAccessToken';
export { clearRefreshToken, saveRefreshToken } from './tokens/refreshToken';
export { unlinkVehicle } from './unlinkVehicle';
export { updateSelectedAppVersion } from './updateSelectedAppVersion';
export { validateUserEnvironments } from './validateUserEnvironments';
