/*
 * Limits what margins, indents and frames may take of a room, so that text keeps a readable width.
 */
#include "engine/layout/WidePages.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>

namespace engine::WidePages {

float mostEdges(const CSSStyle& box, float room) {
    constexpr float leastText = 2, usualText = 8; // in em, however deep the boxes are nested
    const float most = std::max(0.0f, room - leastText * box.fontSize);
    const float readable = std::max(room - usualText * box.fontSize, room / 8);
    // Percentages suit pages of any width.
    const float lengths = box.getBoxEdge(SideLeft, 0) + box.getBoxEdge(SideRight, 0);
    // With a room of 320 and a font size of 16, most is 288 and readable 192; edges of 200 are
    // therefore held to 192.
    return exceeds(lengths, readable) && !box.keepsPixelUnits() ? std::min(most, readable) : most;
}

float mostIndent(float room, float text, float fontSize) {
    // In a room of 320, text of 50 leaves 270 for the indent, text of 400 the usual 160.
    const float needed = std::max(text < room ? text : usualIndent(room), 2 * fontSize);
    return std::max(room - needed, 0.0f);
}

float mostFrame(float room, float text, bool startsLine) {
    const float free = room - text;
    return free >= 0 && startsLine ? free : std::max(free, usualFrame(room));
}

bool dropsMargins(const CSSStyle& picture, float room) {
    return exceeds(picture.getMargin(SideLeft, 0) + picture.getMargin(SideRight, 0), room / 2);
}

}
