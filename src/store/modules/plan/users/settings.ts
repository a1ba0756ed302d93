import { isJson, randomString } from '@/functions/values'
import { storage } from '@/platform/storage'
import { systemSettings } from '../api/users'
import { sharing } from '../calls/era'
import { settings } from '../state'
import type { KeyboardSettings, SystemConfig } from './types'

/** Chooses the theme and keeps it; any other word than these two follows the phone. */
export function synchTheme(theme: string = settings.themeConf) {
  settings.themeConf = theme === 'dark' || theme === 'light' ? theme : 'auto'
  settings.themeName = theme === 'dark' ? 'dark' : 'light'
  storage.set('__system:themeConf__', settings.themeConf)
}

/** Keeps how the keyboard sends, with what is missing filled in. */
export function handleKeyboard(chosen?: Partial<KeyboardSettings>): KeyboardSettings {
  const key = '__system:keyboardConf__'
  const stored = storage.get(key)
  const given: Partial<KeyboardSettings> = chosen ?? (isJson(stored) ? stored : {})
  const next = {
    screenshot_key: String(given.screenshot_key ?? '')
      .trim()
      .toLowerCase(),
    send_button_app: given.send_button_app || 'button',
    send_button_desktop: given.send_button_desktop || 'enter',
  }
  storage.set(key, next)
  return (settings.cacheKeyboard = next)
}

/** What the plan server's administrators set, loaded by whoever needs it first. */
export async function systemSetting(): Promise<SystemConfig> {
  return (
    settings.systemConfig ??
    sharing('system settings', async () => {
      const { data } = await systemSettings()
      return (settings.systemConfig = data ?? {})
    })
  )
}

/** The app starts. */
export function init() {
  synchTheme()
  handleKeyboard()
  settings.clientId ||= randomString(6)
  storage.set('clientId', settings.clientId)
  systemSetting().catch((failure) => console.warn('No system settings:', failure))
}
