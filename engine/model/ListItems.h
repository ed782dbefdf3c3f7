#pragma once

#include "engine/model/BaseLabel.h"

#include <string>

namespace engine {

// Lists and their items, and the markers that tags and style sheets give these.

inline bool isList(const BaseLabel& label) {
    return label.getKind() == TagKind::Ul || label.getKind() == TagKind::Ol;
}

// Not those of a menu, which stand beside each other: they are blocks like any other.
bool isListItem(const BaseLabel* label);

// A ListStyleType; an image may take its place.
int findMarkerType(const BaseLabel& item);

// Empty for an item without one.
std::u16string getMarkerText(const BaseLabel& item, int number);

// In the line of its item's words, not beside it.
bool hasMarkersInside(const BaseLabel& list);

}
