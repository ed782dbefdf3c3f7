#include "engine/model/ListMarker.h"

#include "engine/model/TextElement.h"

namespace engine {

void ListMarker::appendWithSpace(ElementList& source) {
    elements.insert(elements.end(), source.begin(), source.end());
    source.clear();
    auto* space = new TextElement(U' ');
    if (!elements.empty()) space->setLabel(elements.back()->getLabel());
    elements.push_back(space);
}

void ListMarker::clear() {
    for (BaseElement* element : elements) {
        if (element->isText())
            delete static_cast<TextElement*>(element);
        else
            delete static_cast<ObjectElement*>(element);
    }
    elements.clear();
    places.clear();
}

void ListMarker::offset(float dx, float dy) {
    for (Rect& place : places)
        place = place.moved(dx, dy);
}

void ListMarker::zoom(const TransformMatrix& matrix) {
    for (Rect& place : places)
        place = matrix.mapRect(place);
}

void ListMarker::moveTo(float baseline, bool all) {
    for (size_t i = 0; i < places.size(); ++i)
        if (all || elements[i]->isText()) places[i] = places[i].moved(0, baseline - places[i].bottom);
}

}
