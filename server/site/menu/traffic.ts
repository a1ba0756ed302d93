/*
 * Adds the data card page to 工友服务, open to ordinary members.
 */
import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [{ text: '流量卡', path: '/pages/internetTraffic/unbound', picture: 'traffic', members: true }],
} satisfies MenuPart
