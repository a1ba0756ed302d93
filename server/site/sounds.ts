/** Three seconds of a voice, as far as two tones can be one. */
export function voiceSound(seconds = 3, rate = 8000): Buffer {
  const samples = Buffer.from(
    Array.from({ length: seconds * rate }, (_, at) => {
      const syllable = Math.abs(Math.sin((at / rate) * 2 * Math.PI))
      // An unsigned 8-bit sample rests at 128. The swing of at most 46 keeps values between 82 and
      // 174, so none wraps as a byte.
      return 128 + 46 * syllable * Math.sin((at / rate) * 2 * Math.PI * (180 + 40 * Math.sin(at / 3000)))
    }),
  )
  const header = Buffer.alloc(44)
  header.write('RIFF')
  header.writeUInt32LE(36 + samples.length, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(rate, 24)
  // One channel of one byte a sample makes the byte rate equal the sample rate.
  header.writeUInt32LE(rate, 28)
  header.writeUInt16LE(1, 32)
  header.writeUInt16LE(8, 34)
  header.write('data', 36)
  header.writeUInt32LE(samples.length, 40)
  return Buffer.concat([header, samples])
}
