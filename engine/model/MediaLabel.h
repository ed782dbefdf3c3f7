/*
 * Holds what an audio or a video tag asks for: its source, its playback flags and, for video, a
 * poster and a size. The shared part can only be constructed through the two derived labels, which
 * pass their kind of tag on to BaseLabel. The rest is filled in by setters afterwards; until then
 * flags are false, texts empty and sizes 0.
 */
#pragma once

#include "engine/model/BaseLabel.h"

namespace engine {

// What audio and video have in common.
class MediaLabel : public BaseLabel {
public:
    const std::string& getSrc() const { return source; }
    bool hasControls() const { return controls; }
    bool isAutoplay() const { return autoplay; }
    bool isLoop() const { return loop; }
    bool isRemote() const { return remote; }

    void setSrc(std::string text) { source = std::move(text); }
    void setFlags(bool withControls, bool autoplays, bool loops);
    // Set on its own: a new source leaves this flag as it was.
    void setRemote(bool isRemote) { remote = isRemote; }

protected:
    using BaseLabel::BaseLabel;

private:
    std::string source;
    bool controls = false;
    bool autoplay = false;
    bool loop = false;
    bool remote = false;
};

// Adds nothing but its kind to what media share.
class AudioLabel : public MediaLabel {
public:
    AudioLabel(int startIndex, SharedAttributes attributes)
        : MediaLabel(TagKind::Audio, startIndex, std::move(attributes)) {}
};

class CVideoLabel : public MediaLabel {
public:
    CVideoLabel(int startIndex, SharedAttributes attributes)
        : MediaLabel(TagKind::Video, startIndex, std::move(attributes)) {}

    const std::string& getPoster() const { return poster; }
    void setPoster(std::string text) { poster = std::move(text); }
    // 0 when the tag doesn't give plain numbers.
    float getWidth() const { return width; }
    float getHeight() const { return height; }
    void setSize(float newWidth, float newHeight);

private:
    float width = 0;
    float height = 0;
    std::string poster;
};

}
