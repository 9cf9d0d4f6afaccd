export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

/**
 * What was changed in a form since it was `loaded`, on top of what the server has `now`: others may have changed the
 * rest of the record meanwhile.
 */
export function mergeChanges<Form extends object>(now: Partial<Form>, form: Form, loaded: Partial<Form>): Form {
  const untouched = Object.entries(now).filter(([key]) => !differs(form[key as keyof Form], loaded[key as keyof Form]))
  return { ...form, ...Object.fromEntries(untouched) }
}
