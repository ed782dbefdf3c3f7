/*
 * Wraps a decoded picture in a QImage and gives access to single pixels or the raw buffer. Pixels
 * are read and written as 32-bit values, so the image must have a format of that size.
 */
#pragma once

#include "engine/canvas/IZQOutputImage.h"

#include <QImage>

namespace engine {

// Copies share the pixels until one of them changes its own.
class CZQOutputImage : public IZQOutputImage {
public:
    explicit CZQOutputImage(QImage image) : image(std::move(image)) {}

    std::unique_ptr<IZQOutputImage> clone() const override { return std::make_unique<CZQOutputImage>(image); }
    int getWidth() const override { return image.width(); }
    int getHeight() const override { return image.height(); }
    uint32_t getPixel(int x, int y) const override {
        // Outside the picture the answer is 0, and setPixel ignores such places.
        return image.valid(x, y) ? reinterpret_cast<const uint32_t*>(image.constScanLine(y))[x] : 0;
    }
    void setPixel(int x, int y, uint32_t colour) override {
        // Asking for a writable row makes Qt copy the pixels first if they are shared, so pointers
        // from getPixels may then refer to the old buffer.
        if (image.valid(x, y)) reinterpret_cast<uint32_t*>(image.scanLine(y))[x] = colour;
    }
    const uint8_t* getPixels() const override { return image.constBits(); }
    size_t getByteSize() const override { return static_cast<size_t>(image.sizeInBytes()); }

    static const QImage& of(const IZQOutputImage& image) {
        return static_cast<const CZQOutputImage&>(image).image;
    }

private:
    QImage image;
};

}
