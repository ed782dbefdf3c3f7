#include "engine/layout/PageLine.h"

#include "engine/model/ListMarker.h"

namespace engine {

PageLine::PageLine() = default;
PageLine::~PageLine() = default;
PageLine::PageLine(PageLine&&) noexcept = default;
PageLine& PageLine::operator=(PageLine&&) noexcept = default;

void PageLine::setListMarker(std::unique_ptr<ListMarker> marker) { listMarker = std::move(marker); }

Rect PageLine::getTextRect() const {
    return {rect.left, rect.top, hyphenated ? hyphenRight : rect.right, rect.bottom};
}

void PageLine::offset(float dx, float dy) {
    rect = rect.moved(dx, dy);
    if (listMarker) listMarker->offset(dx, dy);
    for (Rect& place : places)
        place = place.moved(dx, dy);
}

}
