/*
 * Supplies the Brazilian Portuguese catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const ptBR: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
