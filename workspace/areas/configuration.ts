import type { Area } from "./area.ts";

const taken = () => undefined;

export const configuration = {
  ping: () => ({}),
  info: ({ workspace }) => ({ features: workspace.settings.features }),
  "serverPreferences.get": ({ workspace }) => ({ preferences: workspace.settings.preferences }),

  // What the app tells of itself is kept with the workspace's requests, and nowhere else.
  addLogs: taken,
  "sync.info": taken,
  "debug.dump": taken,
} satisfies Area;
