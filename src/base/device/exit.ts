/** Asks the shell first: most hosts don't let a page close itself. */
export function Plat_exitApp({ shell = globalThis.deviceShell, close = () => window.close() } = {}): void {
  shell?.exitApp();
  close();
}
