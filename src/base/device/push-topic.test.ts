/*
 * Checks the topic's name against a fixed digest, so any change to its ingredients, their order or
 * their separators shows up here.
 */
import { expect, test } from "vitest";
import { DS_initialData } from "../store/app-data.ts";
import { Plat_pushTopicName } from "./push-topic.ts";

const data = {
  ...DS_initialData(),
  user: { id: 1, email: "a@b.c" },
  customer: { id: 7, name: "", domainName: "" },
};

test("names the topic as the senders of push messages do", async () => {
  // A salt of the test's own keeps the result independent of the settings.
  expect(await Plat_pushTopicName(data, "00000000-0000-4000-8000-000000000000")).toBe(
    "b12790eba4c09aa10bb000955ec8d1c25dd97d478ec4c19a1f9ecc7924185a98",
  );
});

test("has no topic for nobody", async () => {
  await expect(Plat_pushTopicName({ ...data, user: null })).rejects.toThrow();
});
