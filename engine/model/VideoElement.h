#pragma once

#include "engine/model/BaseElement.h"

#include <string>

namespace engine {

// A video of the text, shown by its poster. Its size is found when it is first asked for.
class VideoElement : public BoxElement {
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

    float getVideoWidth(float roomWidth, float roomHeight);
    float getVideoHeight(float roomWidth, float roomHeight);
    void determineSize(float roomWidth, float roomHeight);
    void resetScaledSize();

    bool applyRelativePosition(const Rect& container, bool horizontal, bool vertical) override;
    int getWeight(float imageFactor) override;

private:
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
