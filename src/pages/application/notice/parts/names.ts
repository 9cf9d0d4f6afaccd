/** A list of names as a form's row has room for it: whole up to some length, else its beginning. All of it is sent. */
export const shortened = (names: string, length: number, whole = length): string =>
  names.length > whole ? `${names.slice(0, length)}...` : names
