/** The mark on the button that signs in with Google. */
export const googleLogoSmall = {
  uri: 'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAADAAAAAwCAYAAABXAvmHAAABJUlEQVR42u1Z2w3DIAzMaEyCGIVNPAqjeJSUSPSrTaibsw0Rlu4nUcIdcfxi25YtWwazGGOoSBW5gipKA7Vrx70wIumDHFfsP4LbM8GbeBGQPkMxFwIi/iHEatd3ZQQt8smA/BtpZvLYL2HkNnr/g3Dh0/AoCLfFI9qwxG+bS34TQh4Rh26sQSrkBbtPgHVII+oEC/KaCSv3fH70qpJNE42x+wy/+72sm0cXkF2KLaAAuhIwQ1tYloD/a6n7RR7ahcACyPwnBgvI5mHUvFNDJzKXLg1ZSgDJMzKZsYOALBEAK6fbu3oo8CbfuKHBN/kOLSW+/nJo6vFTCoexCrb2chpswadzHqPFqeejOj331OP1RxxwPOaI6RGHfBdi5jpmXbZscnsBEVGGHpERny4AAAAASUVORK5CYII=',
  width: 24,
  height: 24,
};
