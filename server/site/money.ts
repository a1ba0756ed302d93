import { ago } from './time.ts'

/** What a sum was for. The site earns by its contract, and spends the rest. */
const sums = {
  /** Work that the client has accepted, its invoice, and what was paid of it. */
  performance: 186_000,
  invoiced: 172_000,
  collected: 138_000,
  subcontract: 46_500,
  material: 38_200,
  wages: 27_600,
  machines: 12_400,
  indirect: 6_800,
  interest: 1_950,
} as const
export type Purpose = keyof typeof sums

interface Sum {
  projectId: string
  purpose: Purpose
  amount: number
  at: number
}

/** The money of the site: a sum for each purpose every five days, since it began. */
const ledger: Sum[] = ['2001', '2002'].flatMap((projectId) =>
  Array.from({ length: 60 }, (_, at) =>
    (Object.keys(sums) as Purpose[]).map((purpose, number) => ({
      projectId,
      purpose,
      amount: sums[purpose] + ((at * 7 + number * 3) % 11) * 860.5,
      at: ago({ days: at * 5, hours: number }),
    })),
  ).flat(),
)

/** What came together for some purposes between two moments, in yuan. */
export const moneyFor = (projectId: unknown, purposes: readonly Purpose[], from = 0, to = Date.now()) =>
  ledger
    .filter(
      (sum) =>
        sum.projectId === String(projectId) &&
        purposes.includes(sum.purpose) &&
        sum.at >= from &&
        sum.at <= to,
    )
    .reduce((total, { amount }) => total + amount, 0)
