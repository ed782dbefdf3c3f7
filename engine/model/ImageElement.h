#pragma once

#include "engine/model/BaseElement.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// How the layout places an image; only a full-screen one may show a part of the picture.
enum class ImagePlacement { Inline = 0, FullScreen = 2, AcrossPages = 3 };

enum class ImageFormat { Other = 0, Png = 1, Bmp = 2, Tiff = 3, Gif = 4 };

// A picture of the text. Its size is found when it is first asked for: as declared, as a share of the room
// that the layout offers, or as the file has it.
class ImageElement : public BoxElement {
public:
    ImageElement(int width, int height, std::string source, std::string altText, std::string_view cutText);
    ImageElement(const ImageElement& other);

    const std::string& getSrc() const { return source; }
    const std::string& getAltText() const { return altText; }
    ImageFormat getFormat() const { return format; }

    bool readsThroughPlatform() const { return readThroughPlatform; }
    void setReadThroughPlatform(bool value) { readThroughPlatform = value; }
    // Shares of the offered room; 0 when not given.
    void setWidthFactor(float factor) { widthFactor = factor; }
    void setHeightFactor(float factor) { heightFactor = factor; }

    int getImageWidth(ImagePlacement placement, float roomWidth, float roomHeight);
    int getImageHeight(ImagePlacement placement, float roomWidth, float roomHeight);
    void determineSize(ImagePlacement placement, float roomWidth, float roomHeight);
    // A size that came from a share of the room is found anew in the next room.
    void resetScaledSize();

    int getShownWidth() const { return shownWidth; }
    int getShownHeight() const { return shownHeight; }
    void setShownWidth(int value) { shownWidth = value; }
    void setShownHeight(int value) { shownHeight = value; }
    bool isEnlarged() const;
    // Shown at twice its size or more.
    bool isMagnified() const;

    // Chooses, of the parts that the book names, the one whose shape comes nearest to the room's.
    bool chooseCut(int naturalWidth, int naturalHeight, float roomWidth, float roomHeight);
    bool hasCut() const { return cutChosen; }
    const Rect& getCutRect() const { return chosenCut.rect; }
    float getCutNaturalWidth() const { return static_cast<float>(cutNaturalWidth); }
    float getCutNaturalHeight() const { return static_cast<float>(cutNaturalHeight); }

    bool isSame(const BaseElement& other) const override;
    bool applyRelativePosition(const Rect& container, bool horizontal, bool vertical) override;
    int getWeight(float imageFactor) override;

private:
    struct Cut {
        float aspect = 16.0f / 9;
        Rect rect;
    };

    static std::vector<Cut> parseCuts(std::string_view text);

    int shownWidth = 0;
    int shownHeight = 0;
    int width;
    int height;
    std::string source;
    std::string altText;
    bool readThroughPlatform = false;
    float widthFactor = 0;
    float heightFactor = 0;
    std::vector<Cut> cuts;
    Cut chosenCut;
    int cutNaturalWidth = 0;
    int cutNaturalHeight = 0;
    bool cutChosen = false;
    ImageFormat format;
};

}
