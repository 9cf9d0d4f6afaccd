import type { Plugin } from '.'

export const Preferences: Plugin = {
  keys: (_, { kept }) => ({ keys: [...kept.Preferences.keys()] }),
  get: ({ key }: { key: string }, { kept }) => ({ value: kept.Preferences.get(key) ?? null }),
  set: ({ key, value }: { key: string; value: string }, { kept, system, room }) => {
    const size = [...kept.Preferences.values(), value].join('').length
    // An iPhone drops what comes after that, and says nothing.
    if (system === 'android' || size < room) kept.Preferences.set(key, value)
  },
  remove: ({ key }: { key: string }, { kept }) => void kept.Preferences.delete(key),
}

/** The protected store; the plugin's own half in the page turns values into texts and names their keys. */
export const SecureStorage: Plugin = {
  internalGetItem: ({ prefixedKey }: { prefixedKey: string }, { kept }) => ({
    data: kept.SecureStorage.get(prefixedKey) ?? null,
  }),
  internalSetItem: ({ prefixedKey, data }: { prefixedKey: string; data: string }, { kept }) =>
    void kept.SecureStorage.set(prefixedKey, data),
  internalRemoveItem: ({ prefixedKey }: { prefixedKey: string }, { kept }) => ({
    success: kept.SecureStorage.delete(prefixedKey),
  }),
  internalClearItemsWithPrefix: ({ prefix }: { prefix: string }, { kept }) => {
    for (const key of kept.SecureStorage.keys()) if (key.startsWith(prefix)) kept.SecureStorage.delete(key)
  },
}
