/** Where the driver's consent lies in the key-value store, and as what. */
export const privacyPolicyConstants = { privacyPolicyKey: 'privacy_policy', true: 'true' } as const;
