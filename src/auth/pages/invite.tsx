/** Invites a colleague to the workspace. */
export function Invi_App() {
  return null;
}
