type Step<A, B> = (value: A) => B;

/** One operation out of up to ten, applied left to right. */
export function Util_compose<A, B = A, C = B, D = C, E = D, F = E, G = F, H = G, I = H, J = I, K = J>(
  f1?: Step<A, B>,
  f2?: Step<B, C>,
  f3?: Step<C, D>,
  f4?: Step<D, E>,
  f5?: Step<E, F>,
  f6?: Step<F, G>,
  f7?: Step<G, H>,
  f8?: Step<H, I>,
  f9?: Step<I, J>,
  f10?: Step<J, K>,
): Step<A, NoInfer<K>> {
  const steps = [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10] as (Step<any, any> | undefined)[];
  return (value) => steps.reduce((result: any, step = Util_identity) => step(result), value);
}

/** The value passed through up to ten operations, left to right. */
export function Util_pipe<A, B = A, C = B, D = C, E = D, F = E, G = F, H = G, I = H, J = I, K = J>(
  value: A,
  f1?: Step<A, B>,
  f2?: Step<B, C>,
  f3?: Step<C, D>,
  f4?: Step<D, E>,
  f5?: Step<E, F>,
  f6?: Step<F, G>,
  f7?: Step<G, H>,
  f8?: Step<H, I>,
  f9?: Step<I, J>,
  f10?: Step<J, K>,
): NoInfer<K> {
  return Util_compose(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10)(value);
}

/** `Util_compose` for a value that is still to come. */
export function Util_thenPipe<A, B = A, C = B, D = C, E = D, F = E, G = F, H = G, I = H, J = I, K = J>(
  f1?: Step<A, B>,
  f2?: Step<B, C>,
  f3?: Step<C, D>,
  f4?: Step<D, E>,
  f5?: Step<E, F>,
  f6?: Step<F, G>,
  f7?: Step<G, H>,
  f8?: Step<H, I>,
  f9?: Step<I, J>,
  f10?: Step<J, K>,
): (promise: Promise<A>) => Promise<Awaited<NoInfer<K>>> {
  const composed = Util_compose(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10);
  return (promise) => promise.then(composed) as Promise<Awaited<K>>;
}

export function Util_identity<A>(value: A): A {
  return value;
}

export function Util_constant<A>(value: A): (...ignored: unknown[]) => A {
  return () => value;
}

export function Util_not(value: boolean): boolean {
  return !value;
}

export function Util_isNil(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

export function Util_noop(..._ignored: unknown[]): void {}

export function Util_ignore(..._ignored: unknown[]): void {}

/** An empty render, or a callback that does nothing. */
export function Util_renderNothing(..._ignored: unknown[]): null {
  return null;
}

export function Util_logPassThrough<A>(value: A): A {
  console.log(value);
  return value;
}

export function Util_errorPassThrough<A>(value: A): A {
  console.error(value);
  return value;
}

/** Declares a fixed list of literal values. */
export function Util_tuple<const Values extends readonly unknown[]>(...values: Values): Values {
  return values;
}

type Action = () => void;

type ReturnSlot = {
  read(): Action | null;
  store(action: Action | null): void;
  /** Runs the stored action, or the fallback when there is none. The slot is empty afterwards. */
  consume(fallback: Action): void;
};

/** Holds one action to be run at most once, such as the way back to a page. */
export function Util_returnSlot(): ReturnSlot {
  let stored: Action | null = null;
  return {
    read: () => stored,
    store: (action) => {
      stored = action;
    },
    consume: (fallback) => {
      const action = stored ?? fallback;
      stored = null;
      action();
    },
  };
}

/** Gives the last result again for as long as the arguments are the same. */
export function Util_rememberLast<Given extends unknown[], Result>(
  compute: (...given: Given) => Result,
): (...given: Given) => Result {
  let last: { given: Given; result: Result } | undefined;
  return (...given) => {
    if (!last?.given.every((value, at) => value === given[at])) last = { given, result: compute(...given) };
    return last.result;
  };
}
