#pragma once

#include "engine/canvas/IZQOutputImage.h"

#include <memory>

namespace engine {

// Signs among the text, such as the mark of a note or a rare character, are often transparent around their
// ink. Answers how such a picture shows on a dark page: as it is where its ink can be seen there, with its
// brightness turned where all of it is dark, up to the brightest colour there. Null when it needs light
// paper, as a coloured diagram does for a few black lines.
std::shared_ptr<const IZQOutputImage> findInkByNight(const std::shared_ptr<const IZQOutputImage>& picture,
                                                     uint32_t brightest, bool mayHaveLines);

}
