/** The kinds of device; many layouts and the navigator's rules depend on it. */
export const deviceTypes = { tablet: 'tablet', phone: 'phone' } as const;

export type DeviceType = (typeof deviceTypes)[keyof typeof deviceTypes];
