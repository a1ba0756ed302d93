/** As the card's reading tells it: 1 a man, 2 a woman. */
export const genderText = (gender?: number) => ['', '男', '女'][gender ?? 0] ?? ''
