import type { PictureDimensionsAndQualityOption } from '@/core/configuration/options/configurationOptions';

interface PictureSize {
  /** In pixels: no picture is higher or wider. */
  Height: number;
  Width: number;
  /** From 0 to 1. */
  Quality: number;
}

export enum PictureDimensionNormalQuality_70 {
  Height = 800,
  Width = 600,
  Quality = 0.7,
}

export enum PictureDimensionNormalQuality_80 {
  Height = 800,
  Width = 600,
  Quality = 0.8,
}

export enum PictureDimensionNormalQuality_90 {
  Height = 800,
  Width = 600,
  Quality = 0.9,
}

export enum PictureDimensionNormalQuality_100 {
  Height = 800,
  Width = 600,
  Quality = 1,
}

export enum PictureDimensionMediumQuality_70 {
  Height = 1280,
  Width = 960,
  Quality = 0.7,
}

export enum PictureDimensionMediumQuality_80 {
  Height = 1280,
  Width = 960,
  Quality = 0.8,
}

export enum PictureDimensionMediumQuality_90 {
  Height = 1280,
  Width = 960,
  Quality = 0.9,
}

export enum PictureDimensionMediumQuality_100 {
  Height = 1280,
  Width = 960,
  Quality = 1,
}

export enum PictureDimensionLargeQuality_70 {
  Height = 1600,
  Width = 1200,
  Quality = 0.7,
}

export enum PictureDimensionLargeQuality_80 {
  Height = 1600,
  Width = 1200,
  Quality = 0.8,
}

export enum PictureDimensionLargeQuality_90 {
  Height = 1600,
  Width = 1200,
  Quality = 0.9,
}

export enum PictureDimensionLargeQuality_100 {
  Height = 1600,
  Width = 1200,
  Quality = 1,
}

/** How the office wants its pictures, by the name of the setting. */
export const pictureSizes: Readonly<Record<keyof typeof PictureDimensionsAndQualityOption, PictureSize>> = {
  Dim_Normal_Q_70: PictureDimensionNormalQuality_70,
  Dim_Normal_Q_80: PictureDimensionNormalQuality_80,
  Dim_Normal_Q_90: PictureDimensionNormalQuality_90,
  Dim_Normal_Q_100: PictureDimensionNormalQuality_100,
  Dim_Medium_Q_70: PictureDimensionMediumQuality_70,
  Dim_Medium_Q_80: PictureDimensionMediumQuality_80,
  Dim_Medium_Q_90: PictureDimensionMediumQuality_90,
  Dim_Medium_Q_100: PictureDimensionMediumQuality_100,
  Dim_Large_Q_70: PictureDimensionLargeQuality_70,
  Dim_Large_Q_80: PictureDimensionLargeQuality_80,
  Dim_Large_Q_90: PictureDimensionLargeQuality_90,
  Dim_Large_Q_100: PictureDimensionLargeQuality_100,
};
