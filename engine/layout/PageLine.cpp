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

}
