/** Events of the whole app, such as an arriving message. Whoever listens stops when it closes. */
export interface AppEvents {}

const listeners = new Map<string, Set<(value: never) => void>>()

export function raise<Name extends keyof AppEvents & string>(name: Name, value: AppEvents[Name]): void {
  for (const listener of listeners.get(name) ?? []) (listener as (value: AppEvents[Name]) => void)(value)
}

/** Returns the function that ends the listening. */
export function listen<Name extends keyof AppEvents & string>(
  name: Name,
  listener: (value: AppEvents[Name]) => void,
): () => void {
  const own = listeners.get(name) ?? new Set()
  listeners.set(name, own)
  own.add(listener)
  return () => void own.delete(listener)
}
