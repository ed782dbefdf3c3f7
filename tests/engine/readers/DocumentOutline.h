#pragma once

#include "engine/readers/BookReader.h"

#include <string>

namespace engine::test {

// The document as one line: body(p("Hello " b("world"))). In a text, "|" is a break, "~" a rule and
// "[source]" a picture.
std::string outlineOf(const BaseReader& reader);
std::string outlineOf(const BaseReader& reader, const BaseLabel& label);

// Of an XHTML file with this body, and with this in its head.
std::string outlineOfBody(const std::string& body);
std::string makeDocument(const std::string& body, const std::string& head = {});

// The first label of the kind in the order of the document; null when there is none.
BaseLabel* findLabel(const BaseReader& reader, TagKind kind);

}
