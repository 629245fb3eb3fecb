/** Action types of the session slice; other slices hear some of them. */
export const auth0ActionTypes = {
  setTokens: 'SET_TOKENS',
  logout: 'LOGOUT',
} as const;
