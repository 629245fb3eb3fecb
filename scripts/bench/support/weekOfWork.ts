const [days, activitiesADay] = [5, 100];

/** Delivery rounds, each day in another direction, with a short drive between two stops. Newest first. */
export function weekOfWork(positions: number) {
  const positionsADrive = positions / days / (activitiesADay / 2);
  const assetId = 'a-102';
  const slot = 6 * 60_000;
  return Array.from({ length: days }, (_, day) => {
    const start = Date.now() - (day + 1) * 86_400_000;
    const timeOf = (step: number) => new Date(start + step * slot).toISOString();
    const placeOf = (step: number) => {
      const turn = (step / activitiesADay) * 2 * Math.PI + day;
      return {
        latitude: 52 + 0.5 * (Math.sin(turn) - Math.sin(day)) + 0.02 * Math.sin(step * 2),
        longitude: 5 + 0.8 * (Math.cos(turn) - Math.cos(day)) + 0.03 * Math.cos(step * 3),
      };
    };
    const steps = Array.from({ length: activitiesADay }, (_, step) => activitiesADay - 1 - step);
    const data = steps.map((step) => {
      const startPosition = placeOf(step - (step % 2));
      return {
        udId: `${day}-${step}`,
        assetId,
        activityType: step % 2 ? 'driving' : 'standstill',
        startTime: timeOf(step),
        endTime: timeOf(step + 1),
        startPosition,
        ...startPosition,
        startMileage: 1000 + step * 7,
        endMileage: 1007 + step * 7,
      };
    });
    const locations = steps
      .filter((step) => step % 2)
      .flatMap((step) =>
        Array.from({ length: positionsADrive }, (_, index) => {
          const part = 1 - (index + 0.5) / positionsADrive;
          return {
            assetId,
            positionTime: timeOf(step + part),
            speed: 50,
            heading: 90,
            ...placeOf(step - 1 + 2 * part),
          };
        }),
      );
    return {
      assetId,
      assetName: 'CD-102',
      startDate: timeOf(0),
      // While the newest trip has no end, the list keeps loading it.
      endDate: day === 0 ? null : timeOf(activitiesADay),
      data,
      locations,
    };
  });
}
