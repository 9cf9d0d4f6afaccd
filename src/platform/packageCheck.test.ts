import { webcrypto } from 'node:crypto'
import { expect, it } from 'vitest'
import { androidPackage } from '../../tests/androidPackage'
import { applicationIdOf, isSigned } from './packageCheck'

it('reads the application id of an Android package', async () => {
  expect(await applicationIdOf(new Blob([androidPackage]))).toBe('com.wenvora.app')
  expect(await applicationIdOf(new Blob(['<html>404</html>']))).toBeUndefined()
  expect(await applicationIdOf(new Blob([]))).toBeUndefined()
})

it('accepts a resource package only as its owner has signed it', async () => {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const keyPair = () => webcrypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
  const publicKey = async ({ publicKey }: webcrypto.CryptoKeyPair) =>
    Buffer.from(await webcrypto.subtle.exportKey('spki', publicKey)).toString('base64')
  const [owner, stranger] = [await keyPair(), await keyPair()]
  const content = Buffer.from('a package')
  const signature = Buffer.from(await webcrypto.subtle.sign(algorithm, owner.privateKey, content)).toString('base64')
  const check = (text: string, key: string) => isSigned(new TextEncoder().encode(text).buffer, key)

  expect(await check('a package' + signature, await publicKey(owner))).toBe(true)
  expect(await check('b package' + signature, await publicKey(owner))).toBe(false)
  expect(await check('a package' + signature, await publicKey(stranger))).toBe(false)
  expect(await check('a package' + signature, '')).toBe(false)
  expect(await check('a package', await publicKey(owner))).toBe(false)
})
