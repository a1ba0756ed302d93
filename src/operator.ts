/*
 * Who runs the app, and the outside services it names: what stands in the legal texts. Each is a build-time setting.
 * What stands in for a missing one is invented, and nobody answers at these numbers.
 */
type Settings = Record<string, string | undefined>

const details = {
  name: ['VITE_OPERATOR_NAME', '松枝智建科技有限公司'],
  registeredAddress: ['VITE_OPERATOR_REGISTERED_ADDRESS', '松枝市梧桐路18号'],
  officeAddress: ['VITE_OPERATOR_OFFICE_ADDRESS', '松枝市梧桐路18号3楼'],
  /** The customer service. */
  callNumber: ['VITE_CALL_NUMBER', '08000000000'],
  contactNumber: ['VITE_OPERATOR_CONTACT_NUMBER', '08000000001'],
  /** Of whoever is responsible for the protection of personal information. */
  guardianNumber: ['VITE_OPERATOR_GUARDIAN_NUMBER', '15400009001'],
  pushProvider: ['VITE_PUSH_PROVIDER', '示例推送服务商'],
  pushPrivacy: ['VITE_PUSH_PRIVACY_URL', 'https://push.example/privacy'],
  mapProvider: ['VITE_MAP_PROVIDER', '示例地图服务商'],
  mapPrivacy: ['VITE_MAP_PRIVACY_URL', 'https://map.example/privacy'],
} as const

export const operatorOf = (env: Settings) =>
  Object.fromEntries(
    Object.entries(details).map(([name, [setting, invented]]) => [name, env[setting] || invented]),
  ) as Record<keyof typeof details, string>

/** The settings that are missing: the legal texts name something invented there. */
export const inventedDetails = (env: Settings) =>
  Object.values(details).flatMap(([setting]) => (env[setting] ? [] : setting))

/** Puts the operator's details where a text names them in double braces. */
export function nameOperator(text: string, env: Settings): string {
  const operator: Settings = operatorOf(env)
  return text.replace(/\{\{(\w+)\}\}/g, (mark, name) => operator[name] ?? mark)
}
