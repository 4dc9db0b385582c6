/**
 * For questions of which only the latest counts. Each call asks one, and gives a test of whether no other was asked
 * since: answers to older ones come too late.
 */
export function Util_latest(): () => () => boolean {
  let latest = {};
  return () => {
    const question = {};
    latest = question;
    return () => latest === question;
  };
}
