export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

/**
 * What was changed in a form since it was filled, on top of what its record holds now: others may have changed the rest
 * meanwhile.
 */
export function withOthersChanges<Form extends object>(form: Form, filled: Partial<Form>, now: Partial<Form>): Form {
  const untouched = Object.entries(now).filter(([key]) => !differs(form[key as keyof Form], filled[key as keyof Form]))
  return { ...form, ...Object.fromEntries(untouched) }
}
