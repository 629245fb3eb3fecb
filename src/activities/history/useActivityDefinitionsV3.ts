import { useQuery } from '@tanstack/react-query';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { bffApiService } from '@/core/queries/bffApiService';

/** A kind of activity that the office lets drivers start. */
export interface ActivityDefinition {
  activityDefinitionId: string | number;
  activityDefinitionName: string;
  /** What the driver sees. */
  activityName: string;
}

export function useActivityDefinitionsV3(enabled = true) {
  return useQuery({
    enabled,
    queryKey: ['activityDefinitionsV3'],
    queryFn: () => bffApiService.get<ActivityDefinition[]>(driverBFFRoutes.activityDefinitionsV3),
  });
}
