import { notBuilt } from '../utils/notBuilt';

export const SocialIcon = notBuilt('SocialIcon');
