/**
 * Draws the full logo as an icon element, with an image role and a label so that screen readers
 * announce it by name.
 */
export function Auth_Logo() {
  return <quelby-icon className="Auth_logo" icon-name="quelby-logo-full" aria-label="Quelby" role="img" />;
}
