import { Vehicle } from './Vehicle';

/** Stands in wherever an activity or a position has no vehicle. */
export const dummyVehicle = new Vehicle(25, 'Not linked', 'Not linked');
