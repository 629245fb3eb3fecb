import type { UnknownAction } from 'redux';

export interface CompanyState {
  selectedCompany: { setScheduledTripAccess: string; [field: string]: unknown };
}

export const companyStartState: CompanyState = {
  selectedCompany: { setScheduledTripAccess: 'NotAvailable' },
};

export function companyReducer(
  state: CompanyState | undefined = companyStartState,
  _action: UnknownAction,
): CompanyState {
  return state;
}
