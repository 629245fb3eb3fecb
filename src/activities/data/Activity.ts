/** One span of the driver's day: driving, standing still, or an action that the driver started. */
export class Activity {
  constructor(
    /** Row id in the activities table; absent until stored. */
    public id?: number,
    /** The backend's id; absent until it has answered. */
    public serverId?: number,
    public actionId?: number,
    public name?: string,
    public vehicle?: { id: number; code: string; licensePlate: string },
    public startTime?: Date,
    /** Absent while the activity runs. */
    public endTime?: Date,
    public location?: string,
    public latitude?: number,
    public longitude?: number,
    public userId?: string,
    public textId?: number,
    public odoMeter?: number,
  ) {}
}
