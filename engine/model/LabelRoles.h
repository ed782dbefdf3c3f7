#pragma once

#include "engine/model/BaseElement.h"

namespace engine {

class BaseLabel;
class CSSStyle;

// What a label is to a reader, whatever its tag says. That is found out once, when the document has been
// read; layout, searches, speech and copies only ask `BaseLabel::is`.
enum class LabelRole : uint8_t {
    // Its style moves it to a side of the page, at no height of its own.
    AtSide = 1,
    // Among words, but no part of the sentence around it: at a side, or floating there.
    Mark = 2,
    // A mark that tells where a printed page begins: "12", "[Pg 12]", "xiv".
    PageNumber = 4,
    // Nothing but marks: mostly such a number, or two, alone between two blocks.
    LoneMarks = 8,
    // Belongs to the block behind it by its place: a caption above its picture or table, a box of nothing but
    // titles.
    AboveNext = 16,
    // A number alone at the start of its section, such as a printed page's, before what begins a page.
    NumberOfPage = 32,
    // An "h1" of a section inside another one, which has begun with its own: no chapter's title.
    TitleOfPart = 64,
    // An empty block that only parts those around it, as far as its height says.
    Gap = 128,
};

void findRoles(BaseLabel& root, const ElementList& elements);

// Whether no page may end between the label and the next one: its role or its style says so.
bool staysWithNext(const BaseLabel& label);

// For those who ask while the document is still being read: whether words of this style are a mark.
bool isStyleOfMark(const CSSStyle* style);

}
