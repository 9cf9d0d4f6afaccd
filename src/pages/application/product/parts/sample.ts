/** The storefront shows one product, and always the same. */
export const pictures = ['white', 'green', 'blue'].map((colour) => `static/img/storefront/cup-${colour}.svg`)
