#pragma once

#include "engine/entry/PageInfo.h"

#include <string>

namespace engine {

class BaseReader;

// What is asked of a document's text apart from its pages. Elements go by index, ranges include both ends.

// With the text's own line ends and one between two blocks. Pictures count as spaces. Pronunciations above
// the text are left out, and what is hidden, unless the range begins in it. The order of the ends doesn't
// matter.
std::u16string getText(const BaseReader& reader, int first, int last);

// Books hide notes that readers are to show by themselves once their number is tapped. Empty when the id's
// place shows on a page, or there is none.
std::u16string getHiddenNote(const BaseReader& reader, const std::string& id);

// The word or number that an element belongs to, in any script, as far as it lies within the limits. False
// when the element is no text.
bool findWordRange(const BaseReader& reader, const PageRange& limits, int index, PageRange& range);

// A piece of a paragraph to read aloud, from an element on or up to it.
struct ParagraphRequest {
    int elementIndex = 0;
    bool forward = true;
    int maximumLength = 500; // a longer piece ends behind a punctuation mark
    // Where the element's page begins. What the page before began to say is said whole, from the lower bound
    // on, when startsEarlier is set.
    int pageStart = 0;
    int lowerBound = 0;
    bool startsEarlier = false;
};
// False for an element outside of all paragraphs, or one that is hidden.
bool findParagraphRange(const BaseReader& reader, const ParagraphRequest& request, PageRange& range);

}
