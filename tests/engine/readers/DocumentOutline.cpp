/*
 * Writes a parsed document as one short line, so that a test can compare its whole structure with
 * a string. A body is wrapped into a full XHTML file, opened from memory, and its tree of labels
 * is walked from the root down. Labels give index ranges into the reader's elements, so the reader
 * is passed along to spell out the text.
 */
#include "tests/engine/readers/DocumentOutline.h"

#include "engine/model/BaseLabel.h"
#include "engine/text/Unicode.h"

namespace engine::test {

namespace {

// Both ends are included; a range whose last lies before its first gives an empty string.
std::string textOf(const BaseReader& reader, int first, int last) {
    std::string text;
    for (int i = first; i <= last; ++i) {
        const BaseElement& element = *reader.getElement(i);
        switch (element.getType()) {
        case ElementType::Text:
            appendUtf8(getCharacter(element), text);
            break;
        case ElementType::Br:
            text += "|";
            break;
        case ElementType::Hr:
            text += "~";
            break;
        case ElementType::Image:
            text += "[" + static_cast<const ImageElement&>(element).getSrc() + "]";
            break;
        default:
            text += "?";
        }
    }
    return text;
}

// Tests a label before its children, so the outermost match wins; a null label comes back as null,
// which covers a reader without a root.
BaseLabel* findLabel(BaseLabel* label, TagKind kind) {
    if (!label || label->getKind() == kind) return label;
    for (BaseLabel* child : label->getChildren()) {
        if (BaseLabel* found = findLabel(child, kind)) return found;
    }
    return nullptr;
}

}

std::string outlineOf(const BaseReader& reader, const BaseLabel& label) {
    if (label.getKind() == TagKind::LabelText)
        return '"' + textOf(reader, label.getStartIndex(), label.getEndIndex()) + '"';
    std::string outline(label.getTagName());
    outline += "(";
    // Comparing with the first child puts a space between siblings only.
    for (const BaseLabel* child : label.getChildren())
        outline += (child == label.getChildren().front() ? "" : " ") + outlineOf(reader, *child);
    return outline + ")";
}

std::string outlineOf(const BaseReader& reader) {
    const BaseLabel* root = reader.getRootLabel();
    return root ? outlineOf(reader, *root) : std::string();
}

std::string makeDocument(const std::string& body, const std::string& head) {
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?><html "
           "xmlns=\"http://www.w3.org/1999/xhtml\"><head><title>"
           "Title</title>" +
           head + "</head>\n<body>" + body + "</body></html>";
}

std::string outlineOfBody(const std::string& body) {
    BookReader reader;
    reader.openBuffer(makeDocument(body), "/book.epub:text/one.xhtml");
    return outlineOf(reader);
}

BaseLabel* findLabel(const BaseReader& reader, TagKind kind) {
    return findLabel(reader.getRootLabel(), kind);
}

}
