#pragma once

#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"

#include <string_view>

namespace engine {

class XHTMLReader;

// What a tag does to the document that is being read. The labels that a start tag opens are closed at its
// end without further ado.
struct XHTMLTagAction {
    TagKind kind;
    void (*startTag)(XHTMLReader& reader, TagKind kind, const SharedAttributes& attributes);
    void (*endTag)(XHTMLReader& reader); // may be null
    bool isDefinition = false;           // also means something where a drawing defines shapes
};

// By the name in lower case; null for tags that mean nothing here, whose content belongs to what is around
// them.
const XHTMLTagAction* findTagAction(std::string_view name);

}
