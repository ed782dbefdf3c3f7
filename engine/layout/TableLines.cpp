#include "engine/layout/TableLines.h"

#include "engine/base/WorkLimit.h"
#include "engine/css/CSSStyle.h"
#include "engine/layout/BlockEdges.h"
#include "engine/layout/LayoutCost.h"
#include "engine/model/BaseLabel.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace engine {

namespace {

constexpr float Touching = 0.5f; // in pixels

// One side of a box, upright or level.
struct TableLine {
    BoxRecord* box;
    Side side;
    float place; // where it meets its neighbours
    float from, to;
    bool isBefore; // it lies to the left of that place, or above
    // Of lines that are equally wide the table's own stays, else the first.
    std::tuple<float, bool, bool> strength;
};

// The hairlines of an old tag's "border" are made to stand side by side.
bool isHairline(const BorderSide& border) {
    return border.width.unit == CSSLength::Px && border.width.value <= 1;
}

void addLines(BoxRecord& box, bool areUpright, std::vector<TableLine>& lines) {
    const CSSStyle& style = *box.label->getComputedStyle();
    const bool isTable = box.label->getKind() == TagKind::Table; // its lines lie around the others
    const Rect& rect = box.rect;
    for (const Side side : areUpright ? std::array{SideLeft, SideRight} : std::array{SideTop, SideBottom}) {
        const float width = style.getBorderWidth(side);
        if (style.border[side].style == BorderStyle::None || width <= 0 || isHairline(style.border[side]))
            continue;
        const bool isFirst = side == SideLeft || side == SideTop;
        const float edge =
            areUpright ? (isFirst ? rect.left : rect.right) : (isFirst ? rect.top : rect.bottom);
        const float inwards = isTable ? (isFirst ? width : -width) : 0;
        const bool isBefore = isFirst == isTable;
        lines.push_back({&box,
                         side,
                         edge + inwards,
                         areUpright ? rect.top : rect.left,
                         areUpright ? rect.bottom : rect.right,
                         isBefore,
                         {width, isTable, isBefore}});
    }
}

// Whether stronger lines on the other side stand along all of it.
bool isCovered(const TableLine& line, std::vector<TableLine>::const_iterator first,
               std::vector<TableLine>::const_iterator end, WorkLimit& work) {
    float reached = line.from;
    for (; first != end && first->from <= reached + Touching; ++first) {
        work.spend(LayoutCost::look);
        if (first->isBefore != line.isBefore && first->strength > line.strength)
            reached = std::max(reached, first->to);
    }
    return reached >= line.to - Touching;
}

}

void shareTableLines(std::vector<BoxRecord>& boxes, WorkLimit& work) {
    std::vector<TableLine> lines;
    for (const bool areUpright : {true, false}) {
        lines.clear();
        for (BoxRecord& box : boxes)
            if (box.label && box.wholeBox && isTableTag(box.label->getKind()))
                addLines(box, areUpright, lines);
        std::ranges::sort(lines, {}, &TableLine::place);
        for (auto first = lines.begin(), end = first; first != lines.end(); first = end) {
            while (end != lines.end() && end->place <= first->place + Touching)
                ++end;
            std::sort(first, end, [](const TableLine& a, const TableLine& b) { return a.from < b.from; });
            for (auto line = first; line != end; ++line)
                if (isCovered(*line, first, end, work)) line->box->sharedSides |= 1 << line->side;
        }
    }
}

}
