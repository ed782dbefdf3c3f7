#pragma once

#include <string_view>

namespace engine {

class PageStyle;

// The page that the conditions of style sheets are held against, in pixels of which the type size has 16.
struct MediaPage {
    float width = 360;
    float height = 640;
};

// By the type size that stays the same while the reader changes theirs.
MediaPage mediaPageOf(PageStyle& page);

// "screen and (min-width: 300px), print": whether the rules behind it hold on the page. Conditions that the
// engine doesn't know count as not met.
bool isMediaMet(std::string_view mediaQuery, const MediaPage& page);

}
