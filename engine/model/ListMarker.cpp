/*
 * Builds and moves the marker of a list item. Elements and places are matched by index, and there
 * may be fewer places than elements, so loops over both run by the places.
 */
#include "engine/model/ListMarker.h"

#include "engine/model/TextElement.h"

namespace engine {

void ListMarker::appendWithSeparator(ElementList& source, bool fullStop) {
    elements.insert(elements.end(), source.begin(), source.end());
    // The elements now belong to the marker; left in the source, they would have two owners.
    source.clear();
    if (fullStop) appendText(U'.');
    appendText(U' ');
}

void ListMarker::appendText(char32_t character) {
    auto* element = new TextElement(character);
    // Added characters take the label of the element before them.
    if (!elements.empty()) element->setLabel(elements.back()->getLabel());
    elements.push_back(element);
}

void ListMarker::clear() {
    for (BaseElement* element : elements) {
        // Each element is deleted as the type it was made as.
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
    // A bottom at 18 and a baseline at 20 move the place down by 2.
    for (size_t i = 0; i < places.size(); ++i)
        if (all || elements[i]->isText()) places[i] = places[i].moved(0, baseline - places[i].bottom);
}

}
