import type { Rating } from '../../overview/Rating';

/** What the driver notes down about the customer, beside the signature. */
export interface CustomerDetails {
  isAbsent: boolean;
  rating: Rating;
  name: string;
  email: string;
  remarks: string;
}
