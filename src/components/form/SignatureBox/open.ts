import { openOverlay } from '@/platform/overlay'
import SignaturePad from './SignaturePad.vue'

/** Lets somebody sign, and gives the picture as a `data:` address. None: nothing was drawn. */
export const drawSignature = () => openOverlay<string>(SignaturePad).result
