/** The vehicle on which an activity took place. */
export class Vehicle {
  constructor(
    /** The backend's id. */
    public id?: number,
    public code?: string,
    public licensePlate?: string,
  ) {}
}
