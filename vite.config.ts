import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { normalizePath, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { fileOf } from './scripts/grouping.ts'

/** Vant carries its icon font inside its styles; as a file of its own it loads only where an icon shows. */
function iconFontAsFile(): Plugin {
  return {
    name: 'icon-font-as-file',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!id.includes('vant/es/icon/index.css')) return
      return code.replace(/url\(data:font\/woff2;charset=utf-8;base64,([^)]+)\)/, (_, data: string) => {
        const file = fileURLToPath(new URL('node_modules/.cache/vant-icon.woff2', import.meta.url))
        mkdirSync(dirname(file), { recursive: true })
        writeFileSync(file, Buffer.from(data, 'base64'))
        return `url("${normalizePath(file)}")`
      })
    },
  }
}

/** Browsers compile all of the first screens' code while it arrives, not each function when it is first called. */
function compiledAhead(): Plugin {
  return {
    name: 'compiled-ahead',
    generateBundle: {
      order: 'post',
      handler(_, files) {
        for (const file of Object.values(files)) {
          if (file.type === 'chunk' && file.name === 'start') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}

/** Where a template's `van-…` comes from: its own folder, so that the build sees which page needs which control. */
function vantControl(name: string) {
  if (!/^Van[A-Z]/.test(name)) return
  const folder = `vant/es/${name
    .slice(3)
    .replace(/\B[A-Z]/g, '-$&')
    .toLowerCase()}`
  return { from: `${folder}/index.mjs`, sideEffects: `${folder}/style/index.mjs` }
}

/** Builds the app for the company whose settings the shell names. `dist` belongs to the development server. */
function companyBuild(): Plugin {
  const settingsFile = process.env.WENVORA_SETTINGS
  const given = settingsFile && readFileSync(settingsFile, 'utf8')
  return {
    name: 'company-build',
    apply: 'build',
    config: ({ build }) =>
      given ? { define: { __WENVORA_SETTINGS__: given }, build: { outDir: build?.outDir ?? 'dist-company' } } : {},
    buildStart() {
      if (!given || JSON.parse(given).pictureDiscId) return
      this.warn('The settings name no "pictureDiscId": the pictures of tasks get no entry on the shared disk.')
    },
  }
}

/** Which plugin took how long is no news to who starts the app. */
const checks = { bundlerTimings: false }

export default defineConfig({
  // Relative addresses also work inside the phone packages.
  base: './',
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  plugins: [
    vue(),
    components({ dirs: [], dts: false, resolvers: [vantControl] }),
    iconFontAsFile(),
    compiledAhead(),
    companyBuild(),
  ],
  // The largest chunk is the rich-text editor, which loads with the forms that have one.
  build: {
    // What is newer than the language of these, `platform/older.ts` brings along.
    target: ['chrome85', 'safari15.5'],
    chunkSizeWarningLimit: 450,
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      checks,
      output: {
        codeSplitting: { includeDependenciesRecursively: false, groups: [{ debugName: 'files', name: fileOf }] },
      },
    },
  },
  worker: { rolldownOptions: { checks } },
  server: {
    proxy: {
      '^/(admin|assistant|bucket|push|menu|desk|wechat|course|web|map|invite|mall|im|officialaccount|cloud|circles)\\b':
        'http://127.0.0.1:8080',
    },
  },
  // Vant's modules bring their styles, which only the build's own loader understands.
  test: {
    include: ['{phone,src,server,tests}/**/*.test.ts'],
    server: { deps: { inline: [/node_modules\/vant/] } },
    // From version 25 on Node.js has a store of its own, which would stand in the way of the page's.
    execArgv: process.allowedNodeEnvironmentFlags.has('--experimental-webstorage')
      ? ['--no-experimental-webstorage']
      : [],
    // A test that hangs must end; one on a busy machine must not.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
})
