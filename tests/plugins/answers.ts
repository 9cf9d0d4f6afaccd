/** A failure as a plugin reports it. */
export class PluginError extends Error {
  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message)
  }
}

/** The answer of a plugin that never gives one. */
export const silence = new Promise<never>(() => {})
