#pragma once

#include "engine/layout/ImageFit.h"
#include "engine/layout/LayoutCost.h"
#include "engine/layout/LayoutJob.h"
#include "engine/layout/LineTypes.h"

namespace engine {

class ListMarker;

// Lays out one line after another from runs of elements: text, or a picture, a video or a rule by itself.
class CBaseLayout {
public:
    // Fixed pages and positioned boxes aren't paged: what doesn't fit goes on below the bottom.
    CBaseLayout(LayoutJob& job, bool isPaged);

    // One line from the elements first to last. An inside marker stands at its start; an outside marker gets
    // the line for itself, at the right edge.
    LaidLine layoutInlineRun(int first, int last, const LineRequest& request, ListMarker* marker = nullptr);
    // One line from elements that need not be neighbours in the document; indexes count in the list. Those in
    // the second list follow a space.
    LaidLine layoutJoinedLine(const ElementList& elements, const std::vector<int>& parted,
                              const LineRequest& request);
    // Of text that has a line of its own, however long.
    float widthOfLine(int first, int last) const;
    static LaidLine finishBox(int index, const Rect& rect);

    LayoutJob& job;
    const BaseReader& reader;
    WorkLimit& work;
    GlyphTables& fonts;
    const PageRoom page;
    const bool isPaged;

private:
    LaidLine layoutText(int first, int last, const LineRequest& request);
    LaidLine layoutMarker(ListMarker& marker, const LineRequest& request, bool beside);
    bool isIllustration(int picture, const ImageSize& strip) const;
    LaidLine layoutStrip(int index, const ImageSize& whole, const LineRequest& request);
    LaidLine layoutPicture(int index, LineRequest request);
    float measureCaption(int picture, float width);
    LaidLine placeBlockPicture(int index, const LineRequest& request);
    LaidLine placePageImage(int index, LineKind kind, const LineRequest& request);
    LaidLine layoutDrawing(int index, const LineRequest& request);
    LaidLine layoutRule(int index, const LineRequest& request);

    InlineText text;
};

}
