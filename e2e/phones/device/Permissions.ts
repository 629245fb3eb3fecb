/** The permissions of the system, whatever each package calls them. */
export type Permission = 'location' | 'locationAlways' | 'camera' | 'photos' | 'notifications' | 'call';

/** Android asks a second time after a refusal, and an iPhone does not. */
type Decision = 'granted' | 'refused' | 'blocked';

/** The driver's decisions, which outlast the app. */
export class Permissions {
  /** All questions that the driver has been asked. */
  readonly questions: Permission[] = [];
  /** The driver's answers. He allows everything, unless a road lets him refuse. */
  allows = (_: Permission): boolean => true;
  private readonly decisions = new Map<Permission, Decision>();
  private isAsking = false;

  constructor(
    private readonly os: string,
    /** Covers the app with the system's question until it is answered. */
    private readonly cover: () => Promise<void>,
  ) {}

  of(permission: Permission): Decision | undefined {
    return this.decisions.get(permission);
  }

  /** Decides in the system's settings. Without a decision the app may ask anew, as after "Only this time". */
  decide(decision: Decision | undefined, ...permissions: Permission[]): void {
    for (const one of permissions) {
      if (decision) this.decisions.set(one, decision);
      else this.decisions.delete(one);
    }
  }

  async request(permission: Permission): Promise<void> {
    const isOpen = !['granted', 'blocked'].includes(this.of(permission) ?? '');
    const isAlone = permission !== 'locationAlways' || this.of('location') === 'granted';
    if (this.os === 'ios' && !(isOpen && isAlone)) return;
    if (this.isAsking) throw new Error(`The question for ${permission} meets another one`);
    this.isAsking = true;
    await this.cover();
    this.isAsking = false;
    if (!isOpen || !isAlone) return;
    this.questions.push(permission);
    const refusal = this.os === 'ios' || this.of(permission) ? 'blocked' : 'refused';
    this.decisions.set(permission, this.allows(permission) ? 'granted' : refusal);
  }
}
