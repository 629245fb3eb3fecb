let lastChoice: Promise<unknown> = Promise.resolve();

/** Remembers that a vehicle is being linked to the driver, until the platform has answered. */
export function noteVehicleChoice(choice: Promise<unknown>): void {
  lastChoice = choice.catch(() => undefined);
}

export const endOfVehicleChoice = (): Promise<unknown> => lastChoice;
