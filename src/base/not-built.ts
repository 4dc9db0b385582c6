const told = new Set<string>();

/**
 * Stands for an operation of a feature that is not there yet: says so once, and gives a harmless answer.
 * Searching for its calls lists what is missing.
 */
export function notBuilt<Answer = void>(name: string, answer?: Answer): (...args: any[]) => Answer {
  return () => {
    if (!told.has(name)) {
      told.add(name);
      console.info(`${name} is not built yet`);
    }
    return answer as Answer;
  };
}
