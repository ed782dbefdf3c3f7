#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/BaseElement.h"
#include "engine/model/PictureSize.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class ImageFormat { Other = 0, Png = 1, Bmp = 2, Tiff = 3, Gif = 4 };

// A picture of the text: as large as declared, as its share of the room, or as the file has it.
class ImageElement : public ObjectElement {
public:
    ImageElement(int width, int height, std::string source, std::string altText, std::string_view cutText);

    const std::string& getSrc() const { return source; }
    const std::string& getAltText() const { return altText; }
    ImageFormat getFormat() const { return format; }

    bool readsThroughPlatform() const { return readThroughPlatform; }
    void setReadThroughPlatform(bool value) { readThroughPlatform = value; }
    // Shares of the offered room; 0 when not given.
    void setWidthFactor(float factor) { widthFactor = factor; }
    bool isShareOfRoom() const { return widthFactor > 0.001f; }
    void setHeightFactor(float factor) { heightFactor = factor; }

    // Nothing for a picture that can't be read. Without a room no share counts.
    PictureSize getSize(float roomWidth = 0, float roomHeight = 0) const;
    bool isReadable() const;
    // Whether that place is larger than the picture at the page's scale.
    bool isEnlarged(const Rect& place, float scale = 1) const;
    // At least twice as wide or as high.
    bool isMagnified(const Rect& place, float scale = 1) const;

    struct Cut {
        Rect rect;
        PictureSize whole; // the picture that it is cut from
    };
    // Only a part of the picture shows where the book names some: the one whose shape comes nearest to the
    // page's.
    std::optional<Cut> findCut(float pageWidth, float pageHeight) const;

private:
    struct NamedCut {
        float aspect = 16.0f / 9;
        Rect rect;
    };

    static std::vector<NamedCut> parseCuts(std::string_view text);
    bool isSameObject(const ObjectElement& other) const override;
    int weigh(float factor) const override;

    int width;
    int height;
    std::string source;
    std::string altText;
    bool readThroughPlatform = false;
    float widthFactor = 0;
    float heightFactor = 0;
    std::vector<NamedCut> cuts;
    ImageFormat format;
};

}
