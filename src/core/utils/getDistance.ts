export interface Coordinate {
  latitude: number;
  longitude: number;
}

// The WGS-84 ellipsoid: half axes in metres, and flattening.
const equatorialRadius = 6378137;
const flattening = 1 / 298.257223563;
const polarRadius = equatorialRadius * (1 - flattening);

/** Metres between two positions along the earth's ellipsoid (Vincenty's inverse formula). */
export function getDistance(a: Coordinate, b: Coordinate): number {
  const longitudeDifference = toRadians(b.longitude - a.longitude);
  const u1 = Math.atan((1 - flattening) * Math.tan(toRadians(a.latitude)));
  const u2 = Math.atan((1 - flattening) * Math.tan(toRadians(b.latitude)));
  const [sinU1, cosU1, sinU2, cosU2] = [Math.sin(u1), Math.cos(u1), Math.sin(u2), Math.cos(u2)];

  let lambda = longitudeDifference;
  // Two or three rounds do for any road; only points on opposite sides of the earth use them all.
  for (let round = 1; ; round++) {
    const sinSigma = Math.hypot(cosU2 * Math.sin(lambda), cosU1 * sinU2 - sinU1 * cosU2 * Math.cos(lambda));
    if (sinSigma === 0) return 0;
    const cosSigma = sinU1 * sinU2 + cosU1 * cosU2 * Math.cos(lambda);
    const sigma = Math.atan2(sinSigma, cosSigma);
    const sinAlpha = (cosU1 * cosU2 * Math.sin(lambda)) / sinSigma;
    const cosSquaredAlpha = 1 - sinAlpha ** 2;
    // On the equator there is no middle latitude to correct for.
    const cos2SigmaM = cosSquaredAlpha > 1e-12 ? cosSigma - (2 * sinU1 * sinU2) / cosSquaredAlpha : 0;
    const c = (flattening / 16) * cosSquaredAlpha * (4 + flattening * (4 - 3 * cosSquaredAlpha));
    const previousLambda = lambda;
    lambda =
      longitudeDifference +
      (1 - c) *
        flattening *
        sinAlpha *
        (sigma + c * sinSigma * (cos2SigmaM + c * cosSigma * (2 * cos2SigmaM ** 2 - 1)));
    if (Math.abs(lambda - previousLambda) > 1e-12 && round < 100) continue;

    const uSquared = cosSquaredAlpha * ((equatorialRadius / polarRadius) ** 2 - 1);
    const scale = 1 + (uSquared / 16384) * (4096 + uSquared * (uSquared * (320 - 175 * uSquared) - 768));
    const b1 = (uSquared / 1024) * (256 + uSquared * (uSquared * (74 - 47 * uSquared) - 128));
    const deltaSigma =
      b1 *
      sinSigma *
      (cos2SigmaM +
        (b1 / 4) *
          (cosSigma * (2 * cos2SigmaM ** 2 - 1) -
            (b1 / 6) * cos2SigmaM * (4 * sinSigma ** 2 - 3) * (4 * cos2SigmaM ** 2 - 3)));
    return polarRadius * scale * (sigma - deltaSigma);
  }
}

export function toRadians(degrees: number): number {
  return (degrees * Math.PI) / 180;
}
