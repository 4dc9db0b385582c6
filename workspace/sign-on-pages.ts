import type { Workspace } from "./workspace.ts";

export const escapeHtml = (text: string) =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** A form with every person of every workspace to pick from. */
export function signInPage(
  workspaces: Workspace[],
  query: Record<string, string | undefined>,
  problem = "",
): string {
  const kept = ["relayState", "cancelRelayState", "redirectURI"]
    .map((name) => `<input type="hidden" name="${name}" value="${escapeHtml(query[name] ?? "")}">`)
    .join("");
  const people = workspaces.map(
    ({ name, tables }) =>
      `<h2>${escapeHtml(name)}</h2><ul>${tables.people
        .all()
        .map(
          ({ name, email, jobTitle = "", password = "" }) => `<li><form>${kept}
          <input type="hidden" name="email" value="${escapeHtml(email)}">
          <input type="hidden" name="password" value="${escapeHtml(password)}">
          <button>${escapeHtml(name)}<small>${escapeHtml(jobTitle)}</small></button></form></li>`,
        )
        .join("")}</ul>`,
  );
  return `<!doctype html><html lang="en"><meta charset="utf-8"><title>Sign in</title>
    <meta name="viewport" content="width=device-width"><h1>Sign in</h1>
    <p role="alert">${escapeHtml(problem)}</p>
    <form>${kept}<label>E-mail <input name="email" type="email" value="${escapeHtml(query.email ?? "")}"></label>
    <label>Password <input name="password" type="password"></label><button>Sign in</button></form>
    ${people.join("")}</html>`;
}
