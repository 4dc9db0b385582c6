import { useEffect } from "react";

/** Leads to another page as soon as it shows: whoever has left by then stays where they are. */
export function AppCore__ui__GoOn({ to }: { to: () => void }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(to, []);
  return null;
}
