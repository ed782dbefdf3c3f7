#include "engine/layout/PageLine.h"

#include "engine/model/ListMarker.h"

#include <algorithm>

namespace engine {

PageLine::PageLine() = default;
PageLine::~PageLine() = default;
PageLine::PageLine(PageLine&&) noexcept = default;
PageLine& PageLine::operator=(PageLine&&) noexcept = default;

void PageLine::setListMarker(std::unique_ptr<ListMarker> marker) { listMarker = std::move(marker); }

Rect PageLine::getTextRect() const {
    return {rect.left, rect.top, hyphenated ? hyphenRight : rect.right, rect.bottom};
}

void PageLine::offset(const std::vector<BaseElement*>& elements, float dx, float dy) {
    rect = {rect.left + dx, rect.top + dy, rect.right + dx, rect.bottom + dy};
    if (listMarker)
        for (BaseElement* element : listMarker->getElements())
            element->offset(dx, dy);
    int last = std::min(endElementIndex, static_cast<int>(elements.size()) - 1);
    for (int i = std::max(startElementIndex, 0); i <= last; ++i)
        if (BaseElement* element = elements[static_cast<size_t>(i)]) element->offset(dx, dy);
}

void PageLine::applyTransform(const TransformMatrix& matrix) {
    if (transformed) return;
    transformed = true;
    transform = matrix;
    Point corners[] = {
        {rect.left, rect.top}, {rect.right, rect.top}, {rect.left, rect.bottom}, {rect.right, rect.bottom}};
    for (Point& corner : corners)
        matrix.mapPoint(corner);
    rect = {corners[0].x, corners[0].y, corners[0].x, corners[0].y};
    for (const Point& corner : corners) {
        rect.left = std::min(rect.left, corner.x);
        rect.top = std::min(rect.top, corner.y);
        rect.right = std::max(rect.right, corner.x);
        rect.bottom = std::max(rect.bottom, corner.y);
    }
}

}
