/** Draws a QR code large enough to print, as a `data:` address. Its colours are written like "#000". */
export async function drawQrCode(text: string, { dark = '#000', light = '#fff' } = {}) {
  const { toDataURL } = await import('qrcode')
  return toDataURL(text, { width: 900, margin: 2, color: { dark, light } })
}
