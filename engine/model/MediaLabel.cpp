#include "engine/model/MediaLabel.h"

namespace engine {

MediaLabel::MediaLabel(const MediaLabel& other)
    : BaseLabel(other),
      source(other.source),
      controls(other.controls),
      autoplay(other.autoplay),
      loop(other.loop) {}

void MediaLabel::setFlags(bool withControls, bool autoplays, bool loops) {
    controls = withControls;
    autoplay = autoplays;
    loop = loops;
}

std::unique_ptr<BaseLabel> AudioLabel::clone() const {
    return std::unique_ptr<BaseLabel>(new AudioLabel(*this));
}

std::unique_ptr<BaseLabel> CVideoLabel::clone() const {
    return std::unique_ptr<BaseLabel>(new CVideoLabel(*this));
}

void CVideoLabel::setSize(float newWidth, float newHeight) {
    width = newWidth;
    height = newHeight;
}

}
