/*
 * Replaces the three playback flags, or both sides of a video's size, together.
 */
#include "engine/model/MediaLabel.h"

namespace engine {

void MediaLabel::setFlags(bool withControls, bool autoplays, bool loops) {
    controls = withControls;
    autoplay = autoplays;
    loop = loops;
}

void CVideoLabel::setSize(float newWidth, float newHeight) {
    width = newWidth;
    height = newHeight;
}

}
