/*
 * Stores where a line's elements stand in two lists: left and right for each element, top and
 * bottom once for each run of equally high neighbours. getPlace puts them together again, and zoom
 * and offset change both along with the line's rectangle and its marker.
 */
#include "engine/layout/PageLine.h"

#include "engine/layout/LineTypes.h"
#include "engine/model/ListMarker.h"

namespace engine {

void PageLine::fill(int first, const LaidLine& laid, std::shared_ptr<ListMarker> marker) {
    static_cast<LineLooks&>(*this) = laid;
    startElementIndex = first;
    // When nothing was laid out, next equals first and the end lies one below the start.
    endElementIndex = laid.next - 1;
    setPlaces(laid.places);
    if (laid.turn.isNonTrivial()) turn = std::make_unique<TransformMatrix>(laid.turn);
    listMarker = std::move(marker);
}

Rect PageLine::getTextRect() const {
    return {rect.left, rect.top + boxRoom.above, rect.right + hyphenWidth, rect.bottom - boxRoom.below};
}

Rect PageLine::getPlace(int element) const {
    const auto index = static_cast<size_t>(element - startElementIndex);
    // Needs places that are set and not forgotten. With runs that begin at 0 and 3, index 4 walks
    // on to the second one and index 2 stays in the first.
    const Height* height = &heights.front();
    while (height != &heights.back() && height[1].first <= index)
        ++height;
    return {sides[index].left, height->top, sides[index].right, height->bottom};
}

void PageLine::setPlaces(const std::vector<Rect>& places) {
    sides.clear();
    sides.reserve(places.size());
    heights.clear();
    for (const Rect& place : places) {
        const bool isAsBefore =
            !heights.empty() && heights.back().top == place.top && heights.back().bottom == place.bottom;
        if (!isAsBefore) heights.push_back({sides.size(), place.top, place.bottom});
        sides.push_back({place.left, place.right});
    }
}

void PageLine::forgetPlaces() {
    // Swapping with an empty vector gives the memory back, which clear() would not.
    std::vector<Sides>().swap(sides);
    std::vector<Height>().swap(heights);
}

void PageLine::zoom(const TransformMatrix& matrix) {
    rect = matrix.mapRect(rect);
    if (listMarker) listMarker->zoom(matrix);
    // Scale and shift are enough for each axis, since the matrix turns nothing.
    for (Sides& place : sides)
        place = {matrix.a * place.left + matrix.tx, matrix.a * place.right + matrix.tx};
    for (Height& height : heights)
        height = {height.first, matrix.d * height.top + matrix.ty, matrix.d * height.bottom + matrix.ty};
    hyphenWidth *= matrix.a;
    boxRoom = {boxRoom.above * matrix.d, boxRoom.below * matrix.d};
    scale *= matrix.a;
}

void PageLine::offset(float dx, float dy) {
    rect = rect.moved(dx, dy);
    if (listMarker) listMarker->offset(dx, dy);
    for (Sides& place : sides)
        place = {place.left + dx, place.right + dx};
    for (Height& height : heights)
        height = {height.first, height.top + dy, height.bottom + dy};
}

}
