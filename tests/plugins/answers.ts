import type { StandInPhone } from '../standInPhone'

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

/** How the phone tells the user's answer: of a first refusal Android says that it would ask once more. */
export function permission(phone: StandInPhone, name: string): string {
  if (phone.permissions[name] !== 'denied') return 'granted'
  return phone.system === 'android' ? 'prompt-with-rationale' : 'denied'
}
