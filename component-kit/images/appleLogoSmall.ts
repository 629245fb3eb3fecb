/** The mark on the button that signs in with Apple. */
export const appleLogoSmall = {
  uri: 'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADAAAAAwCAYAAABXAvmHAAABGklEQVR42u1Z2w2DMAxklIzACB6FUbxJRvEoGaVFVSpFiAQCIfG1Pun+IuTDr4NMk+FHMc8zr3wllJULkgDaCEiFEIIAlxHwIUoWpCBCEAQspSyglFIpC4xSSrhllEwkgRVQ2A08oSGOV4bZBwbDnzhPinQnm5iGNnAMwK8MBcfJm/GZ28ghPot6BS4H/uYOnxutO0voSXLr4H3H4L/0iG++bSYKn4U9SXcEiAIBgvz2r2dhUOO2a2hFwdf/xTj6JTKIDrX+6/vABGiYRNBNrGiJXV9mgz3QfU+kbJQ6RCfazJGGgcGHJ29adFtpBSKo9Wel6zRa5XLTVty6nO0LX2HLQ9dbzFhWHAOUhLyX/uR8etbnzhsMBgMG3te0JVzM545SAAAAAElFTkSuQmCC',
  width: 24,
  height: 24,
};
