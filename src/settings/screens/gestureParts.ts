export { CardOrder } from './dashboard/CardOrder';
export { EditProfilePicturePage } from './profile/EditProfilePicturePage';
