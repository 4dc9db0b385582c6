/*
 * An issue carries its number in `id`, a fix in `fixId`: the two keys are not interchangeable.
 */
import type { AsSent } from "./as-sent.ts";

export type Issue = { id: number } & AsSent;

export type Fix = { fixId: number } & AsSent;
