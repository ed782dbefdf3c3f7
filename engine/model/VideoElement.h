#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/BaseElement.h"

#include <string>

namespace engine {

// A video of the text, shown by its poster: as large as declared, as its share of the room, or as the poster.
class VideoElement : public ObjectElement {
public:
    VideoElement(std::string source, std::string poster, float width, float height);

    const std::string& getSrc() const { return source; }
    const std::string& getPoster() const { return poster; }

    void setFlags(bool withControls, bool autoplays, bool loops);
    bool hasControls() const { return controls; }
    bool isAutoplay() const { return autoplay; }
    bool isLoop() const { return loop; }

    bool readsThroughPlatform() const { return readThroughPlatform; }
    void setReadThroughPlatform(bool value) { readThroughPlatform = value; }
    // A share of the offered width; 0 when not given.
    void setWidthFactor(float factor) { widthFactor = factor; }

    Size getSize(float roomWidth = 0, float roomHeight = 0) const;

private:
    int weigh(float factor) const override;

    bool readThroughPlatform = false;
    bool controls = false;
    bool autoplay = false;
    bool loop = false;
    std::string source;
    float width;
    float height;
    float widthFactor = 0;
    std::string poster;
};

}
