import type { DriveStateResult } from '../activities/data/DriveStateResult';
import type { AppThunk } from './store/AppStore';
import type { DriverLinkEvent } from './vehiclelink/vehicleLinkTypes';

/**
 * What signing in, signing out and linking a vehicle ask of the features. Features build on the core and not the
 * other way round, so each hands in its part when the app starts.
 */
export interface FeatureDuties {
  /**
   * Ends the driver's open questions and begins the end-of-shift registration. Resolves with whether questions
   * were started for it; `skipQuestionPath` sends the registration without them.
   */
  startEndDriver(skipQuestionPath?: boolean): Promise<boolean>;
  /** Registers the end of the shift at that moment. */
  sendEndRegistration(date: Date): Promise<unknown>;
  /** The actions of the last vehicle no longer count. Those of the next one come once it is linked. */
  awaitInstructionSet(): AppThunk;
  clearPlanningData(): Promise<unknown>;
  clearCloseAlert(): void;
  startTracking(): void;
  stopTracking(): void;
  /** Adds a vehicle that was linked by its code to the activities database. */
  insertVehicle(id: number | string, code?: string, licensePlate?: string): Promise<unknown>;
  clearAddressBook(): void;
  enableDriverActivitySelection(flag: boolean): void;
  /** The activities of the new vehicle are on their way. */
  setDataSyncing(flag: boolean): void;
  /** The driver took the card out of the vehicle: ends the open activities at that moment. */
  handleActivityForUnlinkEvent(event: DriverLinkEvent): void;
  createDownloadFolder(userId: string): Promise<unknown>;
  /** Makes the language that of the app and keeps it; the list of languages closes. */
  onLanguageSelected(language: { key: string; label: string }): void;
  /** Asks the backend for the driver's preferences; resolves when the request is on its way. */
  requestPreferences(): Promise<unknown>;
  signOutOfChat(): Promise<unknown>;
  syncConversations(flag: boolean): Promise<unknown>;
  /** Opens or closes the chat's connection as the app comes and goes. */
  reconnectChat(appState: string): void;
  /** Reads the stored positions of the driver anew. */
  loadLocations(): Promise<unknown>;
  /** Keeps the planning that the backend has sent and shows it. */
  setPlanningData(planning: unknown): Promise<unknown>;
  /** Turns changes of the drive state into activities. */
  handleDriveState(driveState: DriveStateResult): Promise<unknown>;
  /** Asks the backend for the planning of the linked vehicle. */
  syncPlanningData(): Promise<unknown>;
  /** The note of a pushed message that waits for its page; an empty record clears it. */
  updateNotificationLoader(info: { showLoader?: boolean }): void;
}

/** A duty that is missing belongs to a feature that this app does not have: `await featureDuties.x?.()`. */
export const featureDuties: Partial<FeatureDuties> = {};

export function provideFeatureDuties(duties: Partial<FeatureDuties>): void {
  Object.assign(featureDuties, duties);
}
