#include "engine/xml/MarkupRepair.h"

#include "engine/text/ByteSet.h"
#include "engine/text/Characters.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "engine/xml/HtmlEntities.h"
#include "engine/xml/HtmlNesting.h"
#include "engine/xml/TagSyntax.h"
#include "engine/xml/XmlCharacters.h"

#include <algorithm>
#include <charconv>

namespace engine {

namespace {

constexpr std::size_t notFound = std::string_view::npos;
constexpr std::size_t mostPlainTags = 1000, longestPlainTag = 100;

bool isNameStart(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == ':' || (c & 0x80);
}

/// "&#60;" and "&#x3C;" by what stands between "&" and ";"; 0 for a number that is no character of XML.
char32_t numberedCharacter(std::string_view name) {
    const bool isHexadecimal = name.starts_with("#x") || name.starts_with("#X");
    name.remove_prefix(isHexadecimal ? 2 : 1);
    std::uint32_t number = 0;
    const auto [end, error] =
        std::from_chars(name.data(), name.data() + name.size(), number, isHexadecimal ? 16 : 10);
    const bool isNumber = error == std::errc{} && end == name.data() + name.size();
    return isNumber && isXmlCharacter(number) ? number : 0;
}

constexpr ByteSet referenceParts("#abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_:.-");

/// Of those that may stand without a ";".
char32_t namedCharacter(std::string_view name) {
    if (name == "lt") return '<';
    if (name == "gt") return '>';
    if (name == "amp") return '&';
    if (name == "quot") return '"';
    const char32_t character = findHtmlEntity(name);
    return character <= 0xFF ? character : 0;
}

/// What stands behind the "&" of "&copy 2001" or "&#20013": old pages leave out the ";". Empty when it is
/// none, as in a link's "?a=1&copy=2". In the middle of a word only letters and fixed blanks count.
std::string_view unclosedReference(std::string_view text) {
    constexpr ByteSet digits("0123456789");
    constexpr ByteSet hexadecimalDigits("0123456789abcdefABCDEF");
    constexpr ByteSet wordParts("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789");
    if (text.starts_with('#')) {
        const bool isHexadecimal = text.starts_with("#x") || text.starts_with("#X");
        const std::size_t start = isHexadecimal ? 2 : 1;
        const std::size_t end = (isHexadecimal ? hexadecimalDigits : digits).findFirstNotOf(text, start);
        return end == start || text.size() == start ? std::string_view() : text.substr(0, end);
    }
    const std::size_t end = std::min(wordParts.findFirstNotOf(text), text.size());
    if (text.substr(end).starts_with('=')) return {};
    constexpr std::size_t longestName = 6;
    for (std::size_t length = std::min(end, longestName); length > 1; --length) {
        const std::string_view name = text.substr(0, length);
        const char32_t character = namedCharacter(name);
        const bool isLetter = character >= 0xC0 && character != 0xD7 && character != 0xF7 && length > 3;
        const bool isWhole = length == end || digits.contains(text[length]);
        if (character && (isWhole || isLetter || name == "nbsp")) return name;
    }
    return {};
}

/// Rather than blanks and stray marks, also written as "&nbsp;".
bool holdsWords(std::string_view text) {
    for (std::size_t position = 0; position < text.size();) {
        if (text[position] == '&') position = std::min(text.find(';', position), text.size() - 1);
        const char32_t character = decodeUtf8Char(text, position);
        if (isAsciiLetter(character) || isAsciiDigit(character) || isCJKIdeograph(character)) return true;
    }
    return false;
}

/// As text of a document.
std::string escaped(char32_t character) {
    if (character == '<') return "&lt;";
    if (character == '&') return "&amp;";
    if (character == '"') return "&quot;";
    std::string text;
    appendUtf8(character, text);
    return text;
}

}

std::string_view MarkupRepair::readTo(SoundMarkup& pageReader) {
    reader = &pageReader;
    return repaired();
}

std::string_view MarkupRepair::repaired() {
    while (position < document.size() && !(reader && reader->isDone())) {
        const std::size_t textEnd = std::min(document.find('<', position), document.size());
        const bool isCommonPlace =
            openElements.size() > 1 && !openElements.back().holdsOnlyParts && carried.empty();
        if (!isCommonPlace) makeRoomForText(textEnd);
        isOutsideRoot() ? dropUpTo(textEnd) : readText(textEnd);
        if (position < document.size()) readMarkup();
    }
    handOn();
    if (output.empty()) return document.substr(copied, position - copied);
    output += document.substr(copied, position - copied);
    copied = position;
    return output;
}

/// Opens what the text up to there has to stand in.
void MarkupRepair::makeRoomForText(std::size_t end) {
    if (isTextWithoutRoot(end)) {
        open("body", "<body>");
        hadRoot = true;
    }
    if (isBeforeBody() && holdsWords(document.substr(position, end - position))) beginBody();
    if (isInTableOutsideCells() && xmlSpaces.findFirstNotOf(document, position) < end)
        makeRoomInTable(position);
    if (!carried.empty() && xmlSpaces.findFirstNotOf(document, position) < end) reopenCarried();
}

/// Lets the reader read up to here, where a tag begins or the page ends.
void MarkupRepair::handOn() {
    if (!reader) return;
    const std::string_view rest = document.substr(copied, position - copied);
    if (!output.empty())
        reader->read(output.append(rest));
    else if (!isPlainText)
        reader->read(rest);
    else if (!rest.empty())
        reader->readPlainText(rest);
    output.clear();
    copied = position;
    isPlainText = true;
}

/// Whether the page begins with words: a piece of text, maybe with a few tags. What can't be decoded is none.
bool MarkupRepair::isTextWithoutRoot(std::size_t end) const {
    static constexpr NameSet textTags(
        {"br", "hr", "p", "div", "b", "i", "u", "em", "strong", "span", "font", "a", "img"});
    if (mode != HtmlPage || hadRoot || xmlSpaces.findFirstNotOf(document, position) >= end) return false;
    const bool isText = end == document.size() || textTags.contains(nameAt(document.substr(end + 1)));
    return isText && document.substr(position, end - position).find("\uFFFD") == notFound;
}

/// Where a strict parser takes no text.
bool MarkupRepair::isOutsideRoot() const { return mode == HtmlPage && openElements.empty(); }

/// Between the head and the body tag.
bool MarkupRepair::isBeforeBody() const {
    return mode == HtmlPage && !hadBody && openElements.size() == 1 &&
           equalsIgnoreCase(openElements.front().name, "html");
}

/// Text and blocks before the body tag belong to the body, too: the tag moves before them.
void MarkupRepair::beginBody() {
    hadBody = true;
    const std::size_t found = findBodyTag(document.substr(position));
    if (found == notFound) return;
    const std::size_t here = position;
    movedBodyTag = here + found;
    const std::size_t end = movedBodyTag + findTagEnd(document.substr(movedBodyTag));
    if (document[end - 1] != '>') return;
    replace(0, "");
    position = copied = movedBodyTag;
    const std::string_view name = nameAt(document.substr(position + 1));
    openElements.push_back({name});
    position += 1 + name.size();
    readAttributes(end - 1);
    position = end;
    replace(0, "");
    position = copied = here;
    nextReference.place = nextSectionEnd.place = 0;
}

/// Drawings tell capitals from small letters.
bool MarkupRepair::isInDrawing() const {
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    return std::any_of(
        openElements.end() - static_cast<std::ptrdiff_t>(count), openElements.end(),
        [](const OpenElement& open) { return open.name == "svg" || open.name.ends_with(":svg"); });
}

void MarkupRepair::readText(std::size_t end) {
    while (position < end) {
        const std::size_t reference = nextReference.from(position, document);
        position = std::min({reference, nextSectionEnd.from(position, document), end});
        if (position == end) return;
        if (position == reference)
            readReference(end);
        else if (end - position >= 3)
            replace(3, "]]&gt;");
        else
            position = end;
    }
}

void MarkupRepair::readMarkup() {
    const std::string_view rest = document.substr(position);
    const char mark = rest.size() > 1 ? rest[1] : '\0';
    if (mark != '!' && mark != '?' && passSoundTag(rest)) return;
    isPlainText = false;
    if (mark == '!' && rest.starts_with("<!--")) return readComment();
    if (mark == '!' && rest.starts_with("<![CDATA[")) return readSection();
    if (mark == '?') return readInstruction();
    if (mark == '!') return readDeclaration();

    const bool isEndTag = mark == '/';
    const std::string_view name = nameAt(rest.substr(isEndTag ? 2 : 1));
    if (mode == HtmlPage && !isHtmlName(name)) return replace(1, isOutsideRoot() ? "" : "&lt;");
    if (name.empty() || !isNameStart(name.front())) {
        ++position;
        return;
    }
    const std::size_t nameEnd = (isEndTag ? 2 : 1) + name.size();
    const bool isBare = mode == HtmlPage && nameEnd < rest.size() && rest[nameEnd] == '>'; // as most are
    const std::size_t end = position + (isBare ? nameEnd + 1 : findTagEnd(rest));
    isEndTag ? readEndTag(name, end) : readStartTag(name, end);
}

/// Most tags end the innermost element, or say the same as an earlier one that needed nothing.
bool MarkupRepair::passSoundTag(std::string_view rest) {
    if (openElements.size() < 2 || !carried.empty()) return false;
    const std::string_view innermost = openElements.back().name;
    if (rest.substr(1).starts_with('/')) {
        const std::size_t length = innermost.size() + 3;
        if (rest.size() < length || rest[length - 1] != '>' || !rest.substr(2).starts_with(innermost))
            return false;
        if (reader) {
            handOn();
            reader->readEndTag();
            copied += length;
        }
        openElements.pop_back();
        position += length;
        closeEnded();
        return true;
    }
    if (isInnermostVoid() || isInTableOutsideCells()) return false;
    const std::string_view tag = rest.substr(0, rest.substr(0, longestPlainTag).find('>') + 1);
    const auto found = plainTags.find(tag);
    if (found == plainTags.end()) return false;
    PlainTag& plain = found->second;
    if (reader) {
        handOn();
        if (plain.parsed.words.empty()) reader->parseTag(tag, plain.parsed);
        reader->readStartTag(plain.parsed);
        copied += tag.size();
    }
    if (tag[tag.size() - 2] != '/') openElements.push_back({.name = plain.name, .holdsOnlyParts = false});
    position += tag.size();
    return true;
}

/// Two hyphens inside a comment, or none at its end, would end the document.
void MarkupRepair::readComment() {
    const std::size_t end = nextCommentEnd.from(position + 2, document);
    if (mode == EntitiesOnly || (end != notFound && document.find("--", position + 4) == end))
        return skipBehind("-->");
    end == notFound ? replace(4, "") : dropUpTo(end + 3);
}

void MarkupRepair::readSection() {
    constexpr std::string_view opening = "<![CDATA[";
    const bool isComplete = nextSectionEnd.from(position, document) != notFound;
    if (mode == EntitiesOnly || (isComplete && !isOutsideRoot())) return skipBehind("]]>");
    replace(opening.size(), "");
}

void MarkupRepair::readInstruction() {
    if (mode == EntitiesOnly) return skipBehind("?>");
    dropUpTo(behind(">"));
}

/// HTML pages have no use for their document type, and often a wrong one, but may declare entities with it.
void MarkupRepair::readDeclaration() {
    const std::size_t bracket = document.find_first_of("[<>", position + 1);
    const bool hasOwnEntities = !hadRoot && bracket != notFound && document[bracket] == '[';
    if (mode == HtmlPage && !hasOwnEntities) return dropUpTo(behind(">"));

    hasDeclarations = true;
    reader = nullptr; // which has read nothing yet
    const std::size_t start = position;
    if (hasOwnEntities) skipBehind("]");
    skipBehind(">");
    constexpr std::string_view mark = "<!ENTITY ";
    const std::string_view declaration = document.substr(start, position - start);
    for (std::size_t at = declaration.find(mark); at != notFound; at = declaration.find(mark, at + 1)) {
        declaredEntities.insert(nameAt(declaration.substr(at + mark.size())));
    }
}

void MarkupRepair::readStartTag(std::string_view name, std::size_t end) {
    const std::string_view tag = document.substr(position, end - position);
    const std::size_t copiedBefore = copied;
    const bool isEmptyElement = tag.ends_with("/>") && !equalsIgnoreCase(name, "html"); // which holds the page
    if (mode == EntitiesOnly) return readText(end);
    if (position == movedBodyTag) return dropUpTo(end);
    // A tag that breaks off with the document, or what follows a root element that is empty.
    if (!tag.ends_with('>') || (hadRoot && isOutsideRoot())) return dropUpTo(document.size());

    const bool hasRules = hasNestingRules(name);
    const bool isVoid = hasRules && isVoidElement(name);
    const bool isBlock = hasRules && isBlockElement(name);
    const bool isPart = hasRules && isTablePart(name);
    const bool hasNoContent = isVoid || (isEmptyElement && isBlock);
    if (isOutsideRoot() && hasNoContent && !hasDeclarations) open("html", "<html>");
    hadRoot = true;
    if (!isEmptyElement && isInnermostVoid()) closeInnermost();
    hadBody = hadBody || equalsIgnoreCase(name, "body");
    if (isBeforeBody() && (isBlock || isFormat(name))) beginBody();
    if (!carried.empty() && isBlock)
        while (openElements.back().isCarried)
            closeInnermost();
    if (!isPart) {
        if (hasRules && !isEmptyElement) closeBefore(name);
        if (isInTableOutsideCells()) makeRoomInTable(position);
    } else if (!isEmptyElement && !closeBeforeTablePart(name)) {
        closeBefore(name);
    }
    const bool isAroundParts =
        !isEmptyElement && isInTableOutsideCells() && !isPart && !isVoid && !isScript(name);
    if (hasRules && !isAroundParts && !isEmptyElement && goesOnElsewhere(name, end)) return carry(name, end);
    if (!carried.empty() && !isAroundParts && !isBlock && !isFormat(name) && !equalsIgnoreCase(name, "br"))
        reopenCarried();
    if (!isEmptyElement) openElements.push_back({name, isVoid});
    position += 1 + name.size();
    readAttributes(end - (isEmptyElement ? 2 : 1));
    position = end;
    const bool isPlain = !hasRules && copied == copiedBefore;
    if (isPlain && plainTags.size() < mostPlainTags && !isInDrawing())
        plainTags.emplace(tag, PlainTag{name, {}});
    if (isAroundParts) {
        closeInnermost();
        return noteEmptied(name);
    }
    if (hasRules && !isEmptyElement && isScript(name)) readScript(name);
}

/// A script may hold "<" as it stands. The rules of a style sheet in the head often stand in a comment, which
/// hid them from old browsers.
void MarkupRepair::readScript(std::string_view name) {
    if (std::ranges::find(endlessScripts, name) != endlessScripts.end()) return;
    std::size_t end = document.find("</", position);
    while (end != notFound && !startsWithIgnoreCase(document.substr(end + 2), name))
        end = document.find("</", end + 2);
    if (end == notFound) return endlessScripts.push_back(name);
    const bool isHeadSheet = equalsIgnoreCase(name, "style") && openElements.size() >= 2 &&
                             equalsIgnoreCase(openElements[openElements.size() - 2].name, "head");
    while (position < end) {
        readText(std::min(document.find('<', position), end));
        if (position == end) return;
        const bool isSection = document.substr(position).starts_with("<!");
        const bool isHiddenSheet = isHeadSheet && document.substr(position).starts_with("<!--");
        isSection && !isHiddenSheet ? readMarkup() : replace(1, "&lt;");
    }
}

void MarkupRepair::readEndTag(std::string_view name, std::size_t end) {
    if (mode == EntitiesOnly) {
        position = end;
        return;
    }
    if (openElements.empty()) return dropUpTo(end);
    while (openElements.back().name != name && isInnermostVoid())
        closeInnermost();
    if (!carried.empty() && endsCarried(name)) return dropUpTo(end);
    if (openElements.back().name != name) {
        if (!endsEmptied(name)) closeMismatched(name);
        return dropUpTo(end);
    }
    // The root stays open while anything follows, because a strict parser takes nothing behind its end.
    const bool isFollowedRoot =
        openElements.size() == 1 && xmlSpaces.findFirstNotOf(document, end) != notFound;
    if (isFollowedRoot && !isRootPieceOfPage()) return dropUpTo(end);
    openElements.pop_back();
    if (end - position == name.size() + 3 && document[end - 1] == '>') {
        position = end;
    } else {
        replace(0, "</" + std::string(name) + '>');
        dropUpTo(end);
    }
    if (isFollowedRoot) return open("html", "<html>");
    closeEnded();
}

/// Ends the paragraph, list item or cell that this one follows, where the page leaves out their end tags.
void MarkupRepair::closeBefore(std::string_view name) {
    closeHeadingBefore(name);
    if (!isEndedByNext(name, name)) return;
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    for (std::size_t depth = 0; depth < count; ++depth) {
        const std::string_view open = openElements[openElements.size() - 1 - depth].name;
        if (isEndedByNext(open, name)) {
            for (std::size_t i = 0; i <= depth && leavesOutEnds(open); ++i)
                closeInnermost();
            return closeEnded();
        }
        if (shieldsFromNext(open, name)) return;
    }
}

/// A heading without an end tag ends where the next block begins: no end tag comes before the next heading.
void MarkupRepair::closeHeadingBefore(std::string_view name) {
    if (!isBlockElement(name)) return;
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    std::size_t depth = 0;
    while (depth < count && !isBlockElement(openElements[openElements.size() - 1 - depth].name))
        ++depth;
    if (depth == count) return;
    const std::string_view open = openElements[openElements.size() - 1 - depth].name;
    if (!isHeading(open) || !leavesOutEnds(open)) return;

    const auto isHeadingTag = [&](std::size_t at) {
        const std::string_view rest = document.substr(at);
        return isHeading(nameAt(rest.substr(rest.starts_with("</") ? 2 : 1)));
    };
    nextHeadingTag = std::max(nextHeadingTag, position);
    while (nextHeadingTag < document.size() && !isHeadingTag(nextHeadingTag))
        nextHeadingTag = std::min(document.find('<', nextHeadingTag + 1), document.size());
    if (document.substr(nextHeadingTag).starts_with("</")) return;
    for (std::size_t i = 0; i <= depth; ++i)
        closeInnermost();
    closeEnded();
}

void MarkupRepair::open(std::string_view name, std::string_view tag) {
    replace(0, tag);
    openElements.push_back({name});
}

/// A page that has them all puts such elements into each other on purpose.
bool MarkupRepair::leavesOutEnds(std::string_view name) {
    const auto [known, isNew] = missingEnds.try_emplace(toLowerCase(name), false);
    if (!isNew) return known->second;
    long open = 0;
    for (std::size_t at = document.find('<'); at != notFound; at = document.find('<', at + 1)) {
        const std::string_view rest = document.substr(at);
        const bool isEndTag = rest.starts_with("</");
        const std::size_t nameStart = isEndTag ? 2 : 1;
        if (!startsWithIgnoreCase(rest.substr(nameStart), name)) continue;
        if (!nameAt(rest.substr(nameStart + name.size())).empty()) continue; // a longer name
        const std::size_t length = findTagEnd(rest);
        const bool isEmptyElement = rest.substr(0, length).ends_with("/>");
        open += isEndTag ? -1 : !isEmptyElement;
        at += length - 1;
    }
    return known->second = open > 0;
}

/// Ends the element that the tag means and all that is open in it. A block stays open when the tag of bold
/// text and the like around it comes too early, or that of a paragraph around a list. Only a body's own end
/// tag finds what lies outside of an open body.
void MarkupRepair::closeMismatched(std::string_view name) {
    const bool endsBlock = isBlockElement(name);
    bool isInBlock = false;
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    for (std::size_t depth = 0; depth < count; ++depth) {
        OpenElement& open = openElements[openElements.size() - 1 - depth];
        if (!open.hasEnded && isEndTagOf(open.name, name)) {
            open.hasEnded = true;
            for (std::size_t i = 0; i < depth && !isInBlock; ++i)
                closeInnermost();
            return closeEnded();
        }
        if (equalsIgnoreCase(open.name, "body")) return;
        if (endsBlock && shieldsFromEndTag(open.name, name)) return;
        const bool isItemInParagraph = equalsIgnoreCase(name, "p") && equalsIgnoreCase(open.name, "li");
        isInBlock = isInBlock || (!endsBlock && isBlockElement(open.name)) || isItemInParagraph;
    }
}

void MarkupRepair::closeEnded() {
    while (!openElements.empty() && openElements.back().hasEnded &&
           (openElements.size() > 1 || isRootPieceOfPage()))
        closeInnermost();
}

bool MarkupRepair::isInnermostVoid() const { return openElements.size() > 1 && openElements.back().isVoid; }

/// A page may lack the tags around it all. What follows its head, first paragraph or first bold word isn't
/// part of that: it gets a root of its own.
bool MarkupRepair::isRootPieceOfPage() const {
    const std::string_view root = openElements.front().name;
    static constexpr NameSet headParts({"head", "title"});
    const bool isPiece = isBlockElement(root) || isFormat(root) || isScript(root) || headParts.contains(root);
    return isPiece && !equalsIgnoreCase(root, "body") && !hasDeclarations;
}

/// The root stays open, because a strict parser takes nothing behind its end.
void MarkupRepair::closeInnermost() {
    const bool isRoot = openElements.size() == 1;
    if (openElements.empty() || (isRoot && !isRootPieceOfPage())) return;
    replace(0, "</");
    output.append(openElements.back().name) += '>';
    openElements.pop_back();
    if (isRoot) open("html", "<html>");
}

void MarkupRepair::readReference(std::size_t end) {
    isPlainText = false;
    const std::string_view rest = document.substr(position, end - position);
    const std::size_t length = rest.find_first_of("; \t\r\n<&\"'", 1);
    const bool hasEnd = length != notFound && rest[length] == ';' && length > 1;
    std::string_view name = hasEnd ? rest.substr(1, length - 1) : std::string_view();
    const bool isDeclared = declaredEntities.contains(name);
    const bool isClosed =
        hasEnd && (isDeclared || mode == EntitiesOnly || referenceParts.findFirstNotOf(name) == name.npos);
    if (!isClosed) name = mode == HtmlPage ? unclosedReference(rest.substr(1)) : std::string_view();
    const std::size_t whole = 1 + name.size() + isClosed;

    const bool isNumbered = name.starts_with('#');
    const char32_t number = isNumbered ? numberedCharacter(name) : 0;
    if (isNumbered && !number) return replace(whole, "");
    // Old pages number quotation marks and dashes as their system did: "&#147;".
    if (number >= 0x80 && number < 0xA0) {
        const char byte = static_cast<char>(number);
        const std::string text = convertEncoding("WINDOWS-1252", "UTF-8", {&byte, 1}, "");
        if (!text.empty()) return replace(whole, text);
    }

    const bool isKnownToXml = isNumbered || name == "amp" || name == "lt" || name == "gt" || name == "quot" ||
                              name == "apos" || isDeclared;
    if (isKnownToXml && isClosed && !name.starts_with("#X")) {
        ++position;
        return;
    }
    const char32_t character = isNumbered ? number : isClosed ? findHtmlEntity(name) : namedCharacter(name);
    character ? replace(whole, escaped(character)) : replace(1, "&amp;");
}

std::size_t MarkupRepair::behind(std::string_view mark) const {
    const std::size_t found = document.find(mark, position);
    return found == notFound ? document.size() : found + mark.size();
}

void MarkupRepair::skipBehind(std::string_view mark) { position = behind(mark); }

void MarkupRepair::dropUpTo(std::size_t end) {
    if (end == document.size())
        document = document.substr(0, position); // what stands before needs no copy
    else
        replace(end - position, "");
}

void MarkupRepair::replace(std::size_t length, std::string_view replacement) {
    const std::string_view kept = document.substr(copied, position - copied);
    output.append(kept).append(replacement);
    position += length;
    copied = position;
}

}
