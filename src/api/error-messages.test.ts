/*
 * Pins the exact wording of refusal texts that are built from arguments, comparing each built text
 * as a whole.
 */
import { expect, test } from "vitest";
import { ErrorMessages } from "./error-messages.ts";

// A row holds a built text and the words expected. The `unauthorized` row without a third argument
// ends in a space, and that space is part of the match.
test.each([
  [ErrorMessages.doesNotExist("REPORT STATUS"), "Report status does not exist"],
  [ErrorMessages.alreadyExists("team"), "Team already exists"],
  [ErrorMessages.unauthorized("edit", "report"), "Insufficient rights to edit report "],
  [ErrorMessages.unauthorized("edit", "report", "7"), "Insufficient rights to edit report 7"],
  [ErrorMessages.unauthorizedOrMissing("edit", "Post"), "Post does not exist or user is not allowed to edit"],
  [ErrorMessages.notNull("users", "email"), "Column email of table users cannot be null"],
  [ErrorMessages.hasToBeUnique("a", "b"), "(a, b) has to be unique"],
  [ErrorMessages.invalidColumns(["a", "b"]), "Invalid columns a, b"],
])("a refusal reads %j", (message, expected) => {
  expect(message).toBe(expected);
});
