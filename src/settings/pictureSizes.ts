import type { PictureDimensionsAndQualityOption } from '../core/configuration/options/configurationOptions';

interface PictureSize {
  /** In pixels: no picture is higher or wider. */
  height: number;
  width: number;
  /** From 0 to 1. */
  quality: number;
}

const normal = { height: 800, width: 600 };
const medium = { height: 1280, width: 960 };
const large = { height: 1600, width: 1200 };

/** What the office wants to get of a picture, by the name of its setting. */
export const pictureSizes: Readonly<Record<keyof typeof PictureDimensionsAndQualityOption, PictureSize>> = {
  Dim_Normal_Q_70: { ...normal, quality: 0.7 },
  Dim_Normal_Q_80: { ...normal, quality: 0.8 },
  Dim_Normal_Q_90: { ...normal, quality: 0.9 },
  Dim_Normal_Q_100: { ...normal, quality: 1 },
  Dim_Medium_Q_70: { ...medium, quality: 0.7 },
  Dim_Medium_Q_80: { ...medium, quality: 0.8 },
  Dim_Medium_Q_90: { ...medium, quality: 0.9 },
  Dim_Medium_Q_100: { ...medium, quality: 1 },
  Dim_Large_Q_70: { ...large, quality: 0.7 },
  Dim_Large_Q_80: { ...large, quality: 0.8 },
  Dim_Large_Q_90: { ...large, quality: 0.9 },
  Dim_Large_Q_100: { ...large, quality: 1 },
};
