// Loads the database module, or ends the process with a readable message.
process.env.DATA_DIR ??= 'data'

export function fail(message: string): never {
  console.error(message)
  process.exit(1)
}

// A static import would run before DATA_DIR gets its default, and its failure couldn't be caught
// here.
await import('./core/database.ts').catch((error: { code?: string; message: string }) =>
  fail(
    error.code === 'SQLITE_BUSY'
      ? `Another server keeps its records in the folder ${process.env.DATA_DIR}. Stop it, or give this one a folder and a port of its own in DATA_DIR and PORT.`
      : `The server can't open its records: ${error.message}`,
  ),
)
