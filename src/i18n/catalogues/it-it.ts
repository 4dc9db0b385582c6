/*
 * Supplies the Italian catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const itIT: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
