/** The device keeps under this key for whom a camera or chooser is open. */
export const captureOwnerKey = 'captureOwner';
