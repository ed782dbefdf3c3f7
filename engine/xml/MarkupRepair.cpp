#include "engine/xml/MarkupRepair.h"

#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "engine/xml/HtmlEntities.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

constexpr int noPendingDepth = -100;

/// Mismatched end tags look no further out than this, or a page of nothing else would take forever.
constexpr std::size_t furthestSearch = 1000;
constexpr std::size_t notFound = std::string_view::npos;

bool isVoidElement(std::string_view name) {
    constexpr std::array<std::string_view, 17> names = {
        "hr",    "br",     "basefont", "base", "col",   "embed",  "frame", "area", "img",
        "input", "keygen", "link",     "meta", "param", "source", "track", "wbr"};
    return std::any_of(names.begin(), names.end(),
                       [&](std::string_view known) { return equalsIgnoreCase(name, known); });
}

bool isNameStart(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == ':' || (c & 0x80);
}

std::string_view nameAt(std::string_view text) { return text.substr(0, text.find_first_of(" \t\r\n/>")); }

/// Where the tag that begins the text ends, behind its ">"; one in quotes does not count.
std::size_t findTagEnd(std::string_view text) {
    char quote = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (quote) {
            if (c == quote) quote = 0;
        } else if (c == '"' || c == '\'') {
            quote = c;
        } else if (c == '>') {
            return i + 1;
        }
    }
    return text.size();
}

}

std::string_view MarkupRepair::repaired() {
    while (position < document.size() && !isFinished) {
        readText(std::min(document.find('<', position), document.size()));
        if (position < document.size()) readMarkup();
    }
    if (copied == 0) return document.substr(0, position);
    output += document.substr(copied, position - copied);
    copied = position;
    return output;
}

void MarkupRepair::readText(std::size_t end) {
    while (position < end) {
        // Found once for all the text before it: looking again for each run of text would be slow.
        if (nextReference < position) nextReference = document.find('&', position);
        position = std::min(nextReference, end);
        if (position < end) readReference(end);
    }
}

void MarkupRepair::readMarkup() {
    const std::string_view rest = document.substr(position);
    if (rest.starts_with("<!--")) return skipBehind("-->");
    if (rest.starts_with("<![CDATA[")) return skipBehind("]]>");
    if (rest.starts_with("<?")) return skipBehind("?>");
    if (rest.starts_with("<!")) return readDeclaration();

    const bool isEndTag = rest.starts_with("</");
    const std::size_t nameStart = isEndTag ? 2 : 1;
    if (nameStart < rest.size() && !isNameStart(rest[nameStart])) {
        if (mode == HtmlPage) return replace(1, "&lt;");
        ++position;
        return;
    }
    const std::size_t end = position + findTagEnd(rest);
    isEndTag ? readEndTag(end) : readStartTag(end);
}

void MarkupRepair::readDeclaration() {
    const std::size_t start = position;
    const std::size_t bracket = document.find_first_of("[>", position);
    const bool hasOwnEntities = bracket != notFound && document[bracket] == '[';
    if (hasOwnEntities) skipBehind("]");
    skipBehind(">");

    constexpr std::string_view mark = "<!ENTITY ";
    const std::string_view declaration = document.substr(start, position - start);
    for (std::size_t at = declaration.find(mark); at != notFound; at = declaration.find(mark, at + 1)) {
        declaredEntities.insert(nameAt(declaration.substr(at + mark.size())));
    }
}

void MarkupRepair::readStartTag(std::size_t end) {
    const std::string_view tag = document.substr(position, end - position);
    const bool isEmptyElement = tag.ends_with("/>");
    if (mode == HtmlPage && !isEmptyElement) {
        if (isInnermostVoid()) closeInnermost();
        openElements.push_back(nameAt(tag.substr(1)));
    }
    hadRoot = true;
    readText(end);
}

void MarkupRepair::readEndTag(std::size_t end) {
    const std::string_view name = nameAt(document.substr(position + 2, end - position - 2));
    if (mode == EntitiesOnly) {
        position = end;
        return;
    }
    if (openElements.empty()) {
        // A stray end tag behind the root element ends the page.
        isFinished = hadRoot;
        if (!isFinished) replace(end - position, "");
        return;
    }
    while (openElements.back() != name && isInnermostVoid())
        closeInnermost();
    if (openElements.back() == name) {
        openElements.pop_back();
        position = end;
        return;
    }
    closeMismatched(name);
    replace(end - position, "");
}

/// An end tag of the body ends all that is open in it. Any other waits for the end tag of an element further
/// out, which then ends both.
void MarkupRepair::closeMismatched(std::string_view name) {
    const std::size_t depth = depthOf(name);
    if (depth == notFound) return;

    const int place = static_cast<int>(depth);
    const bool isBody = equalsIgnoreCase(name, "body");
    if (!isBody && place != pendingCloseDepth && place != pendingCloseDepth - 2) {
        pendingCloseDepth = place + 1;
        return;
    }
    for (std::size_t i = 0; i <= depth; ++i)
        closeInnermost();
    if (!isBody) pendingCloseDepth = noPendingDepth;
}

/// How many elements are open inside the innermost one of this name. Only a body's own end tag finds what
/// lies outside of an open body.
std::size_t MarkupRepair::depthOf(std::string_view name) const {
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    for (std::size_t depth = 0; depth < count; ++depth) {
        const std::string_view open = openElements[openElements.size() - 1 - depth];
        if (equalsIgnoreCase(open, name)) return depth;
        if (equalsIgnoreCase(open, "body")) return notFound;
    }
    return notFound;
}

bool MarkupRepair::isInnermostVoid() const {
    return openElements.size() > 1 && isVoidElement(openElements.back());
}

/// The root stays open, because a strict parser takes nothing behind its end.
void MarkupRepair::closeInnermost() {
    if (openElements.size() < 2) return;
    replace(0, "</");
    output.append(openElements.back()) += '>';
    openElements.pop_back();
}

void MarkupRepair::readReference(std::size_t end) {
    const std::string_view rest = document.substr(position, end - position);
    const std::size_t length = rest.find_first_of("; \t\r\n<&\"'", 1);
    const bool isClosed = length != notFound && rest[length] == ';' && length > 1;
    const std::string_view name = isClosed ? rest.substr(1, length - 1) : std::string_view();

    const char32_t character = findHtmlEntity(name);
    const bool isKnownToXml = name.starts_with('#') || name == "amp" || name == "lt" || name == "gt" ||
                              name == "quot" || name == "apos" || declaredEntities.count(name) > 0;
    if (!isKnownToXml && character != 0) {
        std::string text;
        appendUtf8(character, text);
        replace(length + 1, text);
    } else if (!isKnownToXml && mode == HtmlPage) {
        replace(1, "&amp;");
    } else {
        ++position;
    }
}

void MarkupRepair::skipBehind(std::string_view mark) {
    const std::size_t found = document.find(mark, position);
    position = found == notFound ? document.size() : found + mark.size();
}

void MarkupRepair::replace(std::size_t length, std::string_view replacement) {
    if (copied == 0) output.reserve(document.size() + document.size() / 8);
    output.append(document.substr(copied, position - copied)).append(replacement);
    position += length;
    copied = position;
}

}
