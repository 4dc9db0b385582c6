type Form<Value, Extended extends Promise<Value>> = new (
  executor: (
    resolve: (value: Value | PromiseLike<Value>) => void,
    reject: (reason?: unknown) => void,
  ) => void,
) => Extended;

/** A promise with operations of its own. What `then` gives is a plain one again. */
export class ExtendedPromise<Value> extends Promise<Value> {
  static override get [Symbol.species]() {
    return Promise;
  }
}

/** Makes a promise of the given form that settles as the given one does. */
export function extendedPromise<Value, Extended extends Promise<Value>>(
  form: Form<Value, Extended>,
  promise: PromiseLike<Value>,
): Extended {
  return new form((resolve) => resolve(promise));
}
