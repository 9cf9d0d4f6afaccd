import { type ChildProcess, spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/** A development server of a test's own, with fresh records; it can be stopped and started again. */
export class TestServer {
  private child: ChildProcess | undefined
  private readonly dataDir = mkdtempSync(join(tmpdir(), 'wenvora-'))
  url = ''

  async start(): Promise<void> {
    // The roads have a day of their own.
    const day = process.env.AHEAD ? ['--import', './tests/day.ts'] : []
    const child = spawn(process.execPath, ['--import', 'tsx', ...day, 'server/main.ts'], {
      // The phones of the roads are in Shanghai, and so is their company.
      env: {
        ...process.env,
        TZ: 'Asia/Shanghai',
        PORT: new URL(this.url || 'http://any:0').port || '0',
        DATA_DIR: this.dataDir,
        // What holds against other servers' manner holds against a neat one.
        ANSWERS: 'rough',
      },
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    this.child = child
    await new Promise<void>((resolve, reject) => {
      child.stdout.on('data', (text: Buffer) => {
        // The system chooses a free port at the first start; later ones keep it.
        const [url] = /http:\S+/.exec(text.toString()) ?? []
        if (url) {
          this.url = url
          resolve()
        }
      })
      child.on('exit', (code) => reject(new Error(`the server ended with ${code}`)))
    })
  }

  async stop(): Promise<void> {
    const child = this.child
    this.child = undefined
    if (!child || child.exitCode !== null) return
    const ended = new Promise((resolve) => child.once('exit', resolve))
    child.kill()
    await ended
  }

  async remove(): Promise<void> {
    await this.stop()
    rmSync(this.dataDir, { recursive: true, force: true })
  }

  /** Does something at the company's desk, such as a person's leaving. */
  async desk(action: string, values: Record<string, string>): Promise<unknown> {
    const answer = await fetch(`${this.url}/desk/${action}`, { method: 'POST', body: new URLSearchParams(values) })
    const body = (await answer.json()) as { ret: number; msg?: string; result?: unknown }
    if (body.ret !== 0) throw new Error(`${action}: ${body.msg}`)
    return body.result
  }
}
