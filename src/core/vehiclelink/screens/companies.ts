/** The companies that a driver can choose from. */
export const companies: { readonly recent: readonly string[]; readonly all: readonly string[] } = {
  recent: [],
  all: [
    'Alderbrook Transport',
    'Birchfield Logistics',
    'Cobaltline Haulage',
    'Dunmere Freight',
    'Elmwharf Carriers',
    'Fernhollow Trucking',
    'Greyharbour Transport',
    'Hazelmoor Logistics',
    'Ironvale Haulage',
    'Juniperway Freight',
    'Kestrelford Carriers',
    'Larkstone Trucking',
    'Mossgate Transport',
    'Northquay Logistics',
  ],
};
