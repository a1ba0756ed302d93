/*
 * Who runs the app, and the outside services it names: what stands in the legal texts. Each is a build-time setting.
 * What stands in for a missing one is invented, and nobody answers at these numbers.
 */
type Settings = Record<string, string | undefined>

export const operatorOf = (env: Settings) => ({
  name: env.VITE_OPERATOR_NAME || '松枝智建科技有限公司',
  registeredAddress: env.VITE_OPERATOR_REGISTERED_ADDRESS || '松枝市梧桐路18号',
  officeAddress: env.VITE_OPERATOR_OFFICE_ADDRESS || '松枝市梧桐路18号3楼',
  /** The customer service. */
  callNumber: env.VITE_CALL_NUMBER || '08000000000',
  contactNumber: env.VITE_OPERATOR_CONTACT_NUMBER || '08000000001',
  /** Of whoever is responsible for the protection of personal information. */
  guardianNumber: env.VITE_OPERATOR_GUARDIAN_NUMBER || '15400009001',
  pushProvider: env.VITE_PUSH_PROVIDER || '示例推送服务商',
  pushPrivacy: env.VITE_PUSH_PRIVACY_URL || 'https://push.example/privacy',
  mapProvider: env.VITE_MAP_PROVIDER || '示例地图服务商',
  mapPrivacy: env.VITE_MAP_PRIVACY_URL || 'https://map.example/privacy',
})

/** Puts the operator's details where a text names them in double braces. */
export function nameOperator(text: string, env: Settings): string {
  const details: Settings = operatorOf(env)
  return text.replace(/\{\{(\w+)\}\}/g, (mark, name) => details[name] ?? mark)
}
