#include "engine/model/ListMarker.h"

#include "engine/model/TextElement.h"

namespace engine {

void ListMarker::appendWithSeparator(ElementList& source, bool fullStop) {
    elements.insert(elements.end(), source.begin(), source.end());
    source.clear();
    if (fullStop) appendText(U'.');
    appendText(U' ');
}

void ListMarker::appendText(char32_t character) {
    auto* element = new TextElement(character);
    if (!elements.empty()) element->setLabel(elements.back()->getLabel());
    elements.push_back(element);
}

void ListMarker::clear() {
    for (BaseElement* element : elements)
        delete element;
    elements.clear();
}

}
