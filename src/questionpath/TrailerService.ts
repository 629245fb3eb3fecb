/** Couples trailers to the linked vehicle. Logs its failures. */
export interface TrailerService {
  connect(trailerName: string | undefined): Promise<void>;
  disconnect(): Promise<void>;
  getTrailerList(): Promise<string[]>;
}
