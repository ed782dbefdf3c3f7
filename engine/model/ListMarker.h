#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/BaseElement.h"

namespace engine {

// The elements that stand for a list item's marker, and where they stand. It owns them; each is made with
// new.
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

    // In the order of the elements, as a line has them; what found no room has none.
    const std::vector<Rect>& getPlaces() const { return places; }
    void setPlaces(std::vector<Rect> list) { places = std::move(list); }
    void offset(float dx, float dy);
    void zoom(const TransformMatrix& matrix);
    // Puts characters on the baseline; a picture stands on it, too, when all are to.
    void moveTo(float baseline, bool all);

    // Takes the source's elements over and adds a full stop, when asked for, and a space.
    void appendWithSeparator(ElementList& source, bool fullStop);
    void clear();

private:
    void appendText(char32_t character);

    ElementList elements;
    std::vector<Rect> places;
    int position = Outside;
};

}
