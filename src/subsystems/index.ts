import type { Subsystem } from '@/start'

/** All files of this folder, by their paths. */
export default import.meta.glob<Subsystem>(['./*.ts', '!./*.test.ts'], { eager: true, import: 'default' })
