import type { Area } from "./area.ts";

export const configuration = {
  ping: () => ({}),
  info: ({ workspace }) => ({ features: workspace.features }),
  "serverPreferences.get": ({ workspace }) => ({ preferences: workspace.preferences }),
} satisfies Area;
