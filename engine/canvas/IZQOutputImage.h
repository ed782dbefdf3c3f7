#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

namespace engine {

// A decoded picture of 32-bit pixels, their colours premultiplied by alpha.
class IZQOutputImage {
public:
    virtual ~IZQOutputImage() = default;

    virtual std::unique_ptr<IZQOutputImage> clone() const = 0;
    virtual int getWidth() const = 0;
    virtual int getHeight() const = 0;
    // An ARGB word; 0 outside the picture.
    virtual uint32_t getPixel(int x, int y) const = 0;
    virtual void setPixel(int x, int y, uint32_t colour) = 0;
    virtual const uint8_t* getPixels() const = 0;
    virtual size_t getByteSize() const = 0;
};

}
