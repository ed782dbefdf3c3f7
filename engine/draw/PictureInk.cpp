/*
 * Judges a picture by the alpha and brightness of its pixels and, where nearly all ink is dark,
 * makes a lighter copy. Pixels hold channels already multiplied by alpha, so colours are made
 * opaque before they are judged or turned.
 */
#include "engine/draw/PictureInk.h"

#include "engine/css/Colours.h"

namespace engine {

namespace {

uint32_t alphaOf(uint32_t pixel) { return pixel >> 24; }

// Alpha must not be 0, which forEachPixel sees to. At alpha 128 a channel of 64 becomes about 127.
uint32_t opaqueColourOf(uint32_t pixel) {
    const float share = 255 / static_cast<float>(alphaOf(pixel));
    return changeChannels(pixel | 0xFF000000, [=](float channel) { return channel * share; });
}

// Turns the opaque colour, then multiplies by the old alpha again, so soft edges stay soft.
uint32_t turned(uint32_t pixel, uint32_t brightest) {
    const float share = static_cast<float>(alphaOf(pixel)) / 255;
    const uint32_t colour = notBrighterThan(brightest, withTurnedBrightness(opaqueColourOf(pixel)));
    return (changeChannels(colour, [=](float channel) { return channel * share; }) & 0xFFFFFF) |
           alphaOf(pixel) << 24;
}

template <class Visit>
void forEachPixel(const IZQOutputImage& picture, Visit visit) {
    for (int y = 0; y < picture.getHeight(); ++y)
        for (int x = 0; x < picture.getWidth(); ++x)
            if (const uint32_t pixel = picture.getPixel(x, y); alphaOf(pixel) > 0) visit(x, y, pixel);
}

}

std::shared_ptr<const IZQOutputImage> findInkByNight(const std::shared_ptr<const IZQOutputImage>& picture,
                                                     uint32_t brightest, bool mayHaveLines) {
    constexpr float darkest = 60;                  // that can be seen on a dark page
    constexpr double most = 0.95, nearlyAll = 0.9; // of the picture, of its ink
    const double hardlyAny = mayHaveLines ? 0.01 : 1 - nearlyAll;
    if (!picture) return nullptr;
    double ink = 0, dark = 0;
    forEachPixel(*picture, [&](int, int, uint32_t pixel) {
        ink += alphaOf(pixel);
        if (brightnessOf(opaqueColourOf(pixel)) < darkest) dark += alphaOf(pixel);
    });
    const double all = 255.0 * picture->getWidth() * picture->getHeight();
    // Ink is weighed by alpha: 10 by 10 pixels make 25500 at most, and above 24225 the picture
    // counts as filled.
    if (ink == 0 || ink > most * all) return nullptr;
    // With 5% dark ink the picture stays as it is, but gets null if it may have lines.
    if (dark < hardlyAny * ink) return picture;
    if (dark < nearlyAll * ink) return nullptr;
    std::shared_ptr<IZQOutputImage> light = picture->clone();
    forEachPixel(*picture,
                 [&](int x, int y, uint32_t pixel) { light->setPixel(x, y, turned(pixel, brightest)); });
    return light;
}

}
