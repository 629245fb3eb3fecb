/** Under this key the device keeps for whom a camera or a chooser is open. */
export const captureOwnerKey = 'captureOwner';
