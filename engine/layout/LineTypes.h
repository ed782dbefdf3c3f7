#pragma once

#include "engine/base/Geometry.h"
#include "engine/layout/PageLine.h"

#include <optional>
#include <vector>

namespace engine {

// Where a line stands in its block; it decides the space above the first baseline.
enum class MarginStatus {
    PageTop, // or just below a forced break
    BlockStart,
    InsideBlock,
};

// What the line layout is asked for.
struct LineRequest {
    Rect area;     // free for the line
    float top = 0; // for the first line of a run its top, then the baseline of the line before
    MarginStatus margin = MarginStatus::PageTop;
    bool paragraphStart = false; // the line may be indented
    bool fullWidth = true;       // no float stands beside the area
    Rect previousLine;
    float blockWidth = 0; // of which boxes in the line may take a share
    float edge = 0;       // of the page's text or the cell around the block: no line begins left of it
    std::optional<float> shareAbove = {}; // where a picture goes on that may do so over pages
};

// Where a picture begins: below the letters of the line before, however tight that is.
inline float topOfPicture(const LineRequest& request) {
    const Rect& before = request.previousLine;
    if (request.margin == MarginStatus::PageTop || request.top <= before.top || request.top >= before.bottom)
        return request.top;
    constexpr float air = 0.1f; // for its shadow
    return before.bottom + (request.margin == MarginStatus::InsideBlock ? 0 : air * before.height());
}

// What it answers.
struct LaidLine : LineLooks {
    bool laid = false; // false: nothing fits here
    int next = 0;      // the first element of the next line
    float baseline = 0;
    float gap = 0;            // to leave below the line
    float shareAbove = 0;     // where a picture goes on upon the next page; 0 when it has ended
    TransformMatrix turn;     // of its letters, each about its place
    std::vector<Rect> places; // of its elements
};

// Nothing fits here, so the element begins another line.
inline LaidLine refuse(int element) {
    LaidLine line;
    line.next = element;
    return line;
}

}
