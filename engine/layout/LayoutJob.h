#pragma once

#include "engine/base/WorkLimit.h"
#include "engine/layout/InlineText.h"

#include <atomic>
#include <memory>
#include <optional>

namespace engine {

class BaseReader;
class PageStyle;

// What a layout shares with those inside it: cells, floats and boxes at the side.
struct LayoutJob {
    const BaseReader& document;
    const BaseLabel& root; // of all that is laid out
    PageStyle& pageStyle;
    const bool isForDrawing; // pages that are only counted have the same lines, but no boxes and markers
    const std::atomic<bool>& isCanceled;
    std::shared_ptr<FontSource> fontSource;
    WorkLimit work; // in LayoutCost
    GlyphTables fonts{*fontSource};
    GlyphTables drawnFonts{*fontSource, true}; // for words in drawings, which stand where those say
    std::optional<bool> isOnlyOrnament;        // once isOnlyOrnament() has looked
};

}
