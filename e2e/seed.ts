/**
 * A second way into the built page, for tests only: a function that a test runs in the page imports
 * `seedModule` and gets these operations of the running app, to prepare or read what is on the device.
 */
export { DS_getData } from "../src/shell/store/data-store.ts";
