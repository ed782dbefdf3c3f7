#pragma once

#include "engine/model/BaseElement.h"

namespace engine {

// The elements that stand for a list item's marker. It owns them; each is made with new.
class ListMarker {
public:
    enum Position { Outside = 0, Inside = 1 };

    ListMarker() = default;
    ~ListMarker() { clear(); }
    ListMarker(const ListMarker&) = delete;
    ListMarker& operator=(const ListMarker&) = delete;

    ElementList& getElements() { return elements; }
    const ElementList& getElements() const { return elements; }
    int getPosition() const { return position; }
    void setPosition(int code) { position = code; }

    // Takes the source's elements over and adds a full stop, when asked for, and a space.
    void appendWithSeparator(ElementList& source, bool fullStop);
    void clear();

private:
    void appendText(char32_t character);

    ElementList elements;
    int position = Outside;
};

}
