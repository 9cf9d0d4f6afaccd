/*
 * Builds a ZIP in memory: headers and deflated bytes gather in `parts`, directory records in
 * `list`, and the end record follows both. The caller must append exactly `commentLength` bytes,
 * since the end record already counts them.
 */
import { crc32, deflateRawSync } from 'node:zlib'

/** 1 January 1980: equal contents make equal files. */
const date = 0x21

/** Packs files into a ZIP file that ends with room for a comment of the given length. */
export function zip(files, commentLength) {
  const parts = []
  const list = []
  let position = 0
  for (const [name, content] of files) {
    const path = Buffer.from(name)
    const packed = deflateRawSync(content)
    // The local header and the directory record share these 26 bytes: 0x800 marks UTF-8 names, 8
    // means deflate.
    const common = Buffer.alloc(26)
    common.writeUInt16LE(20, 0)
    common.writeUInt16LE(0x800, 2)
    common.writeUInt16LE(8, 4)
    common.writeUInt16LE(date, 8)
    common.writeUInt32LE(crc32(content), 10)
    common.writeUInt32LE(packed.length, 14)
    common.writeUInt32LE(content.length, 18)
    common.writeUInt16LE(path.length, 22)
    const place = Buffer.alloc(14)
    place.writeUInt32LE(position, 10)
    list.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), common, place, path)
    const entry = [Buffer.from('PK\x03\x04', 'latin1'), common, path, packed]
    parts.push(...entry)
    // Moves on only after the record has taken this entry's offset; after the last file it is
    // where the directory starts.
    position += entry.reduce((sum, part) => sum + part.length, 0)
  }
  const directory = Buffer.concat(list)
  const end = Buffer.alloc(22)
  end.write('PK\x05\x06', 'latin1')
  end.writeUInt16LE(files.length, 8)
  end.writeUInt16LE(files.length, 10)
  end.writeUInt32LE(directory.length, 12)
  end.writeUInt32LE(position, 16)
  end.writeUInt16LE(commentLength, 20)
  return Buffer.concat([...parts, directory, end])
}
