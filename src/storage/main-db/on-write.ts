import Dexie from "dexie";

/** Runs something after each write to one of the stores, in whichever tab. */
export function DB_onWrite(stores: readonly string[], run: () => void): void {
  const places = stores.map((name) => `/${name}/`);
  Dexie.on("storagemutated", (written) => {
    const changed = Object.keys(written);
    if (places.some((place) => changed.some((part) => part.includes(place)))) run();
  });
}
