import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import IconsResolver from 'unplugin-icons/resolver'
import Icons from 'unplugin-icons/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { componentTags, sharedComponent, sharedDirective } from './build/components.ts'
import { entryPage } from './build/entryPage.ts'
import { remixIcon } from './build/icons.ts'
import { legalDocuments } from './build/legalDocuments.ts'
import { offline } from './build/offline.ts'
import { pageLoaders } from './build/pages.ts'
import { vantStyles } from './build/vant.ts'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Whoever builds the app can't do anything about the time that its plugins take. */
const rolldownOptions = { checks: { bundlerTimings: false } }

export default defineConfig({
  resolve: { alias: { '@': at('./src'), '@server': at('./server') } },
  plugins: [
    pageLoaders(),
    componentTags(),
    entryPage(),
    legalDocuments(),
    vantStyles(),
    vue(),
    offline(),
    Components({
      dirs: [],
      dts: false,
      resolvers: [
        sharedComponent,
        sharedDirective,
        VantResolver(),
        IconsResolver({ prefix: 'i', customCollections: ['ri'] }),
      ],
    }),
    Icons({ compiler: 'vue3', customCollections: { ri: remixIcon } }),
  ],
  // It finds its .wasm beside itself.
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  worker: { format: 'es', rolldownOptions },
  server: { watch: { ignored: ['**/dist/**', '**/.tour/**'] } },
  build: { target: ['chrome93', 'safari15.4'], chunkSizeWarningLimit: 1500, rolldownOptions },
  test: {
    environment: 'happy-dom',
    // A busy machine takes its time.
    testTimeout: 20_000,
    hookTimeout: 20_000,
    setupFiles: 'build/testSetup.ts',
    // Each test begins with its own state. What one leaves to the next shows when they change places: with this seed, most
    // files run nearly from their end. As it stays the same, a new fault meets whoever made it, and nobody by chance.
    clearMocks: true,
    sequence: { shuffle: { tests: true }, seed: 28 },
    // Vant's parts import their styles, which Node.js can't read.
    server: { deps: { inline: ['vant'] } },
    include: ['src/**/*.test.ts', 'server/**/*.test.ts', 'build/**/*.test.ts'],
  },
})
