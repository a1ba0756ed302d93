const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

/** What somebody typed, for HTML or SVG: nothing in it is markup there. */
export const plain = (text: string) => text.replace(/[&<>"']/g, (sign) => signs[sign] ?? sign)
