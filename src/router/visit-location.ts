let read: () => number | undefined = () => undefined;

/** The pages of an open visit stand under its location, which only the visit knows. */
export function Rout_followVisit(locationOfVisit: () => number | undefined): void {
  read = locationOfVisit;
}

export const visitLocation = (): number | undefined => read();
