/*
 * Builds the HTML for signing in and for changing a password, as plain strings without any script.
 * The forms name neither action nor method, so a browser sends their fields as the query of the
 * address that showed the page. What the next request needs from the present query therefore
 * travels along in hidden fields. Both pages end in the same frame, which brings the styles.
 */
import type { Person } from "./records.ts";
import type { Workspace } from "./workspace.ts";

type Query = Record<string, string | undefined>;

/** A form for an address and a password, and everybody who can sign in, to pick from. */
export function signInPage(workspaces: Workspace[], query: Query, problem?: string): string {
  // Submitting a form replaces the whole query, so without these fields the way back to the app
  // would be lost after the first attempt.
  const kept = hiddenFields(query, ["relayState", "cancelRelayState", "redirectURI"]);
  const { redirectURI = "", cancelRelayState, email = "" } = query;
  // Stays empty when there is no `cancelRelayState`, and then no link is shown. With
  // "cancelled-login" the link ends in "?relayState=cancelled-login".
  const wayBack = cancelRelayState && `${redirectURI}?relayState=${encodeURIComponent(cancelRelayState)}`;
  return page(
    "Sign in",
    `${problem ? `<p role="alert">${escapeHtml(problem)}</p>` : ""}
    <form>${kept}
      <label>E-mail address <input name="email" type="email" autocomplete="username" required value="${escapeHtml(email)}"></label>
      <label>Password <input name="password" type="password" autocomplete="current-password"></label>
      <button class="main">Sign in</button>
    </form>
    ${wayBack ? `<a href="${escapeHtml(wayBack)}">Cancel</a>` : ""}
    ${workspaces.map((workspace) => peopleOf(workspace, kept)).join("")}`,
  );
}

/**
 * A browser sends only the button that was pressed, so `answer` arrives just when the old password
 * is kept. "Change" must stay the first button, as the Enter key presses that one.
 */
export function passwordPage(query: Query, name: string): string {
  return page(
    "Change your password",
    `<form>${hiddenFields(query, ["sessionToken", "redirectURI"])}
      <label>New password for ${escapeHtml(name)} <input name="password" type="password" autocomplete="new-password"></label>
      <button class="main">Change</button><button name="answer" value="cancel">Keep the old one</button>
    </form>`,
  );
}

function peopleOf({ settings, tables }: Workspace, kept: string): string {
  // One form per person, so that a single press signs in. Somebody without a password still gets
  // the field, empty: without it the server would show the page again instead of trying to sign
  // in.
  const row = ({ name, email, jobTitle = "", password = "" }: Person) => `<form>${kept}
    <input type="hidden" name="email" value="${escapeHtml(email)}">
    <input type="hidden" name="password" value="${escapeHtml(password)}">
    <button>${escapeHtml(name)}<small>${escapeHtml(jobTitle)}</small></button></form>`;
  return `<h2>${escapeHtml(settings.name)}</h2>${tables.people.all().map(row).join("")}`;
}

/**
 * A value missing from the query is sent on as an empty text. Only values are escaped; the names
 * come from the fixed lists of the callers.
 */
const hiddenFields = (query: Query, names: string[]) =>
  names
    .map((name) => `<input type="hidden" name="${name}" value="${escapeHtml(query[name] ?? "")}">`)
    .join("");

/**
 * Turns each special character into its numeric reference, such as a double quote into &#34;. A
 * single pass means that the new ampersands are not escaped again.
 */
const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Inserts title and content as they are, so callers must escape whatever they put in. The empty
 * icon keeps the browser from requesting one.
 */
const page = (title: string, content: string) => `<!doctype html><html lang="en"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title><link rel="icon" href="data:,"><style>
  body { font: 16px/1.5 system-ui, sans-serif; color: #1d2733; background: #f4f6f8; margin: 0 }
  main { max-width: 26rem; margin: 0 auto; padding: 1.5rem }
  h2 { font-size: 1rem; margin: 2rem 0 0.5rem }
  form { margin: 0 0 0.5rem }
  label { display: block; margin-bottom: 1rem; font-weight: 600 }
  input { display: block; width: 100%; box-sizing: border-box; min-height: 48px; padding: 0 12px;
    font: inherit; font-weight: 400; color: inherit; border: 1px solid #77869a; border-radius: 8px; background: #fff }
  button { width: 100%; min-height: 48px; padding: 6px 12px; font: inherit; color: inherit; text-align: left;
    border: 1px solid #c3ccd6; border-radius: 8px; background: #fff; cursor: pointer }
  button + button { margin-top: 0.5rem }
  a { display: block; padding: 12px; text-align: center; color: #5b31d6 }
  button small { display: block; color: #516174 }
  .main { text-align: center; font-weight: 600; color: #fff; background: #5b31d6; border: 0 }
  [role="alert"] { color: #b3132f }
</style><main><h1>${title}</h1>${content}</main></html>`;
