/** The base address of an identity provider whose domain may be a bare host. */
export function providerAddress(domain: string): string {
  return /^https?:\/\//.test(domain) ? domain : `https://${domain}`;
}
