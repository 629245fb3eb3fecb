import drivers from '../data/drivers.json';

export interface Person {
  id: string;
  name: string;
  role: string;
  isActive: boolean;
}

/** The dispatcher, who answers every message. */
export const dispatcherId = 'usr-1001';
export const workshopId = 'usr-1002';
export const plannerId = 'usr-1003';

const office: Person[] = [
  { id: dispatcherId, name: 'Dana Visser', role: 'Dispatcher', isActive: true },
  { id: workshopId, name: 'Marek Kowalski', role: 'Workshop', isActive: true },
  { id: plannerId, name: 'Sofia Lindqvist', role: 'Planner', isActive: true },
  { id: 'usr-1004', name: 'Yusuf Demir', role: 'Fleet manager', isActive: true },
  { id: 'usr-1005', name: 'Hanna Weber', role: 'Payroll', isActive: true },
  { id: 'usr-1006', name: 'Piet Bakker', role: 'Driver', isActive: false },
];

/** The users of the fleet platform: the office and the demo drivers. */
export class Organisation {
  people: Person[] = [];

  constructor() {
    this.reset();
  }

  reset(): void {
    const ofFleet = drivers.flatMap(({ userId, name }) =>
      userId ? [{ id: userId, name, role: 'Driver', isActive: true }] : [],
    );
    this.people = [...structuredClone(office), ...ofFleet];
  }

  find(id: unknown): Person | undefined {
    return this.people.find((person) => person.id === id);
  }

  /** The computers in the office are always on, so messages to them are delivered at once. */
  isInOffice(id: string): boolean {
    return office.some((person) => person.id === id);
  }
}

/** A user in the format of the backend. */
export function toDirectoryUser({ id, name, role, isActive }: Person) {
  const [firstName = '', ...lastName] = name.split(' ');
  return {
    userId: id,
    displayName: name,
    firstName,
    lastName: lastName.join(' '),
    emailAddress: `${firstName.toLowerCase()}@corvanta.test`,
    state: isActive ? 'Active' : 'Inactive',
    roles: [{ name: role }],
  };
}
