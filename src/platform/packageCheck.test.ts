/*
 * Reads a sample Android package, and signs small resource packages with fresh P-256 keys, to
 * check that both readers answer undefined for what they can't accept instead of throwing.
 */
import { webcrypto } from 'node:crypto'
import { expect, it } from 'vitest'
import { androidPackage } from '../../tests/androidPackage'
import { applicationIdOf, signedBuild } from './packageCheck'

it('reads the application id of an Android package', async () => {
  expect(await applicationIdOf(new Blob([androidPackage]))).toBe('com.wenvora.app')
  // These 16 bytes are fewer than the 22 of a ZIP file's end record, so the read at offset -6
  // throws, which ends as undefined.
  expect(await applicationIdOf(new Blob(['<html>404</html>']))).toBeUndefined()
  expect(await applicationIdOf(new Blob([]))).toBeUndefined()
})

it('tells the build of a resource package only as its owner has signed it', async () => {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const keyPair = () => webcrypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
  const publicKey = async ({ publicKey }: webcrypto.CryptoKeyPair) =>
    Buffer.from(await webcrypto.subtle.exportKey('spki', publicKey)).toString('base64')
  const [owner, stranger] = [await keyPair(), await keyPair()]
  const sign = async (text: string) =>
    text + Buffer.from(await webcrypto.subtle.sign(algorithm, owner.privateKey, Buffer.from(text))).toString('base64')
  const check = (text: string, key: string) => signedBuild(new TextEncoder().encode(text).buffer, key)
  const signed = await sign('a package0000000349')
  const key = await publicKey(owner)

  expect(await check(signed, key)).toBe(349)
  expect(await check(signed.replace('349', '350'), key)).toBeUndefined()
  expect(await check(signed, await publicKey(stranger))).toBeUndefined()
  expect(await check(signed, '')).toBeUndefined()
  // Of 19 bytes nothing is left once 88 are taken for a signature, so this ends before the key is
  // imported.
  expect(await check('a package0000000349', key)).toBeUndefined()
  // The signature holds here, but the ten characters before it, "ut a build", aren't digits.
  expect(await check(await sign('a package without a build'), key)).toBeUndefined()
})
