/*
 * Collects the settings of a line and turns them into a QPen on request. Setters store values,
 * translating numeric codes into Qt's styles, and toQPen combines them for a given zoom. The
 * effective width comes first, because Qt measures dash lengths and the dash offset in multiples
 * of it.
 */
#include "engine/canvas/COutputPen.h"

#include <algorithm>
#include <cmath>

#include <QColor>

namespace engine {

void COutputPen::setScale(float x, float y) {
    // An axis scaled to almost nothing has no say, and the other one counts alone. Otherwise the
    // scale is the length of the pair: 3 and 4 give 5.
    auto isNegligible = [](float value) { return std::abs(value) < 0.001f; };
    if (isNegligible(x))
        scale = std::abs(y);
    else if (isNegligible(y))
        scale = std::abs(x);
    else
        scale = std::hypot(x, y);
}

void COutputPen::setLineJoin(int value) {
    switch (value) {
    case 1:
    case 0x11:
        join = Qt::BevelJoin;
        break;
    case 2:
    case 0x12:
        join = Qt::RoundJoin;
        break;
    default:
        join = Qt::MiterJoin;
    }
}

void COutputPen::setMiterLimit(float limit) {
    if (limit >= 0) miterLimit = limit;
}

void COutputPen::setLineCap(int value) {
    cap = value == 1 ? Qt::SquareCap : value == 2 ? Qt::RoundCap : Qt::FlatCap;
}

void COutputPen::setDashPattern(const float* lengths, int count, float phase) {
    // Without lengths the former pattern stays. Dashes appear only once the style is Dashed too.
    if (!lengths || count <= 0) return;
    dashes.assign(lengths, lengths + count);
    dashPhase = phase;
}

float COutputPen::getStrokeWidth(float zoom) const {
    // At zoom 0.5 the least width is 1.5, which is 0.75 once drawn.
    return std::max(width * scale, 0.75f / std::max(zoom, 0.001f));
}

// Dots without length stay visible, as short dashes where they lie far apart.
std::vector<float> COutputPen::drawnDashes() const {
    std::vector<float> drawn = dashes;
    // Qt wants pairs of dash and gap, so an odd list is repeated: 1, 2, 3 becomes 1, 2, 3, 1, 2,
    // 3, and dashes and gaps swap roles in the second half.
    if (drawn.size() % 2) drawn.insert(drawn.end(), dashes.begin(), dashes.end());
    float longestDash = 0, longestGap = 0;
    for (size_t i = 0; i < drawn.size(); i++)
        (i % 2 ? longestGap : longestDash) = std::max(i % 2 ? longestGap : longestDash, drawn[i]);
    // For the lengths 0 and 6 the dots grow to 6 / 20 = 0.3. Gaps keep their length.
    float shortest = 0.015f;
    if (longestDash <= shortest && longestDash * 20 < longestGap && longestGap > 0.3f)
        shortest = longestGap / 20;
    for (size_t i = 0; i < drawn.size(); i += 2)
        drawn[i] = std::max(drawn[i], shortest);
    return drawn;
}

QPen COutputPen::toQPen(float zoom) const {
    float strokeWidth = getStrokeWidth(zoom);
    QPen pen(QColor::fromRgba(colour), strokeWidth, Qt::SolidLine, cap, join);
    pen.setMiterLimit(miterLimit);
    if (dashStyle != Dashed || dashes.empty()) return pen;
    // Qt counts dashes in widths of the pen.
    QList<qreal> pattern;
    // A dash of 6 with a pen of width 2 is entered as 3.
    for (float length : drawnDashes())
        pattern.append(length / strokeWidth);
    pen.setDashPattern(pattern);
    pen.setDashOffset(dashPhase / strokeWidth);
    return pen;
}

}
