/*
 * Makes its export by calling notBuilt with the component's name.
 */
import { notBuilt } from '../utils/notBuilt';

export const AnimatedBottomSheet = notBuilt('AnimatedBottomSheet');
