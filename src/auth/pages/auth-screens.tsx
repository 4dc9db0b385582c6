/** What a person sees while not signed in. */
export function Auth_Screens() {
  return null;
}
