/** Cuts out what a frame in the middle of a live picture shows. The picture fills the box that the frame stands in. */
export async function cutOut(photo: Blob, frame: HTMLElement): Promise<Blob> {
  const box = frame.parentElement ?? frame
  const picture = await createImageBitmap(photo)
  const scale = Math.max(box.clientWidth / picture.width, box.clientHeight / picture.height)
  const [width, height] = [frame.offsetWidth / scale, frame.offsetHeight / scale]
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const [left, top] = [(picture.width - width) / 2, (picture.height - height) / 2]
  canvas.getContext('2d')?.drawImage(picture, left, top, width, height, 0, 0, canvas.width, canvas.height)
  picture.close()
  return new Promise((resolve) => canvas.toBlob((cut) => resolve(cut ?? photo), 'image/jpeg', 0.9))
}
