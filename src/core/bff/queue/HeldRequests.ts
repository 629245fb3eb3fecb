import type { BffMessage } from '../BffMessage';
import { type DriverId, isSameDriver } from '../driverIdOf';

/** Requests that could be neither stored nor sent, as with a full disk in a dead spot. They last while the app runs. */
export class HeldRequests {
  private held: { message: BffMessage; driver: DriverId }[] = [];
  private isPassingOn = false;

  add(message: BffMessage, driver: DriverId): void {
    this.held.push({ message, driver });
  }

  hasAnyOf(driver: DriverId | undefined): boolean {
    return this.oldestOf(driver) !== undefined;
  }

  /**
   * Offers the driver's requests, oldest first, and lets go of each that `take` has taken. Does nothing while they are
   * on offer to another: none may be both stored and sent.
   */
  async passOn(driver: DriverId, take: (message: BffMessage) => Promise<boolean>): Promise<void> {
    if (this.isPassingOn) return;
    this.isPassingOn = true;
    try {
      let oldest = this.oldestOf(driver);
      while (oldest && (await take(oldest.message))) {
        this.held.splice(this.held.indexOf(oldest), 1);
        oldest = this.oldestOf(driver);
      }
    } finally {
      this.isPassingOn = false;
    }
  }

  private oldestOf(driver: DriverId | undefined) {
    return this.held.find((request) => isSameDriver(request.driver, driver));
  }
}
