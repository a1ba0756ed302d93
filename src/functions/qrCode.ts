import { toDataURL } from 'qrcode'

/** Draws a QR code large enough to print, as a `data:` address. */
export const drawQrCode = (text: string) => toDataURL(text, { width: 900, margin: 2 })
