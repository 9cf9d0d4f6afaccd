/** Tells which downloaded packages may be installed. */

/** A resource package ends with the number of its build, and with 64 bytes of signature in Base64. */
const [buildLength, signatureLength] = [10, 88]

/**
 * The build of a resource package that the owner of the public key has signed; undefined for any other package. The
 * signature covers everything before it.
 */
export async function signedBuild(content: ArrayBuffer, publicKey: string): Promise<number | undefined> {
  const end = content.byteLength - signatureLength
  if (!publicKey || end <= buildLength) return undefined
  const text = (from: number, to?: number) => new TextDecoder().decode(content.slice(from, to))
  try {
    const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
    const key = await crypto.subtle.importKey('spki', fromBase64(publicKey), algorithm, false, ['verify'])
    const signed = await crypto.subtle.verify(algorithm, key, fromBase64(text(end)), content.slice(0, end))
    const build = text(end - buildLength, end)
    return signed && /^\d+$/.test(build) ? Number(build) : undefined
  } catch {
    return undefined
  }
}

const fromBase64 = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

/** The application id in an Android package; undefined when the file is none. */
export async function applicationIdOf(file: Blob): Promise<string | undefined> {
  try {
    const manifest = await readEntry(file, 'AndroidManifest.xml')
    return manifest && readPackageName(manifest)
  } catch {
    return undefined
  }
}

const part = async (file: Blob, from: number, length: number) =>
  new DataView(await file.slice(from, from + length).arrayBuffer())

const gzipHead = Uint8Array.of(0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 0xff)

/** Reads one file out of a ZIP file. */
export async function readEntry(file: Blob, name: string): Promise<DataView | undefined> {
  // The list of entries is found from the end, where a comment of up to 64 KB may follow it.
  const tailStart = Math.max(0, file.size - 65_557)
  const tail = await part(file, tailStart, 65_557)
  let end = tail.byteLength - 22
  while (tail.getUint32(end, true) !== 0x06054b50) end--
  const list = await part(file, tail.getUint32(end + 16, true), tail.getUint32(end + 12, true))

  for (let at = 0; at < list.byteLength;) {
    const [nameLength, extra, comment] = [28, 30, 32].map((offset) => list.getUint16(at + offset, true)) as number[]
    if (new TextDecoder().decode(new Uint8Array(list.buffer, at + 46, nameLength)) === name) {
      const start = list.getUint32(at + 42, true)
      const header = await part(file, start, 30)
      const content = start + 30 + header.getUint16(26, true) + header.getUint16(28, true)
      const packed = file.slice(content, content + list.getUint32(at + 20, true))
      if (list.getUint16(at + 10, true) === 0) return new DataView(await packed.arrayBuffer())
      // Web views before 103 unpack gzip alone, which is the same between a head and the entry's checksum and size.
      const [checksum, size] = [16, 24].map((offset) => list.buffer.slice(at + offset, at + offset + 4))
      const gzip = new Blob([gzipHead, packed, checksum!, size!])
      return new DataView(await new Response(gzip.stream().pipeThrough(new DecompressionStream('gzip'))).arrayBuffer())
    }
    at += 46 + nameLength! + extra! + comment!
  }
  return undefined
}

/** Reads the attribute "package" of the outermost element of a compiled manifest. */
function readPackageName(manifest: DataView): string | undefined {
  const u16 = (at: number) => manifest.getUint16(at, true)
  const u32 = (at: number) => manifest.getUint32(at, true)
  const pool = 8
  const strings = pool + u32(pool + 20)
  const inBytes = (u32(pool + 16) & 0x100) !== 0

  function text(index: number): string {
    const at = strings + u32(pool + 28 + index * 4)
    // Short texts only: their lengths take one unit. Texts in bytes have two, the second counts the bytes.
    const length = inBytes ? manifest.getUint8(at + 1) : u16(at) * 2
    return new TextDecoder(inBytes ? 'utf-8' : 'utf-16le').decode(new Uint8Array(manifest.buffer, at + 2, length))
  }

  let element = pool + u32(pool + 4)
  while (u16(element) !== 0x0102) element += Math.max(8, u32(element + 4))
  const attributes = element + 16 + u16(element + 24)
  for (let index = 0; index < u16(element + 28); index++) {
    const at = attributes + index * 20
    if (text(u32(at + 4)) === 'package') return text(u32(at + 8))
  }
  return undefined
}
