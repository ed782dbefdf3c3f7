/*
 * Reads the text of a style sheet, or of declarations alone, and hands rules to a CSSStyleSheet or
 * values to a CSSDeclarationMap; each constructor sets one of these two targets. parse() walks the
 * text as a state machine: a delimiter ends a token, takeToken files it by the state,
 * applyDelimiter moves to the next state, and "}" sends what was gathered to finishRuleSet.
 * At-rules are handled where a selector would begin and leave the position behind what they have
 * read. finishRuleSet also derives further rules from ":before" and ":after", for markers,
 * clearing and written text.
 */
#include "engine/css/CSSParser.h"

#include "engine/base/Cancelling.h"
#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/CSSVariables.h"
#include "engine/files/EmbeddedFile.h"
#include "engine/files/ZLFile.h"
#include "engine/text/Characters.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include <unicode/uchar.h>

namespace engine {

namespace {

constexpr std::string_view blanks = " \t\n\v\f\r";

bool isBlank(char c) { return blanks.find(c) != blanks.npos; }

// Also without the marks that hide a sheet from old browsers, and up to a zero byte.
std::string withoutComments(std::string_view text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    text = text.substr(0, text.find('\0'));
    std::string plain;
    for (size_t comment; (comment = text.find("/*")) != text.npos;) {
        plain.append(text.substr(0, comment)) += ' ';
        text.remove_prefix(std::min(text.find("*/", comment + 2), text.size() - 2) + 2);
    }
    plain += text;
    // Replaced by as many blanks, so place stays right and the rules between the marks are kept.
    for (const std::string_view mark : {"<!--", "-->"})
        for (size_t place = 0; (place = plain.find(mark, place)) != plain.npos;)
            plain.replace(place, mark.size(), mark.size(), ' ');
    return plain;
}

// What ":not()" asks as a condition like others: "[!type]", "[!class~=note]", ":not-first-child". Empty for
// more than one name.
std::string negate(std::string_view asked) {
    if (asked.empty()) return {};
    const std::string_view name = asked.substr(1);
    // A "[" must close with the last character. Others are looked at up to their first "(", so the
    // "+" in ":nth-child(2n+1)" doesn't count as a second name.
    const bool isOne = asked.front() == '['
                           ? name.find(']') + 1 == name.size()
                           : name.substr(0, name.find('(')).find_first_of(" .#:[>+~*") == name.npos;
    if (!isOne) return {};
    switch (asked.front()) {
    case '[':
        return "[!" + std::string(name);
    case '.':
        return "[!class~=" + std::string(name) + "]";
    case '#':
        return "[!id=" + std::string(name) + "]";
    case ':':
        return ":not-" + std::string(name);
    default:
        return {};
    }
}

// With what ":not()" holds as conditions like others.
std::string withoutNegations(std::string_view selector) {
    constexpr std::string_view negation = ":not(";
    std::string plain;
    for (size_t place; (place = selector.find(negation)) != selector.npos;) {
        const size_t start = place + negation.size();
        size_t end = start;
        // Counts brackets, as the condition may hold some of its own: in ":not(:nth-child(2))" the
        // second ")" is the end.
        for (int depth = 1; end < selector.size(); ++end) {
            depth += selector[end] == '(' ? 1 : selector[end] == ')' ? -1 : 0;
            if (depth == 0) break;
        }
        const std::string condition = negate(trimWhiteSpace(selector.substr(start, end - start)));
        // What can't be turned stays as it stands, together with all behind it, since selector
        // hasn't been shortened yet; what was turned before is already in plain.
        if (condition.empty() || end == selector.size()) break;
        plain.append(selector.substr(0, place)).append(condition);
        selector.remove_prefix(end + 1);
    }
    return plain.append(selector);
}

// Such as ":before", with one colon or two. False when the selector is of no such part of a tag.
bool dropPart(std::string_view& selector, std::string_view part) {
    // The selector is changed only on a match, so a caller can ask for ":before" and then for
    // ":after" with the same view.
    if (selector.size() < part.size() ||
        !equalsIgnoreCase(selector.substr(selector.size() - part.size()), part))
        return false;
    selector.remove_suffix(part.size());
    if (selector.ends_with(':')) selector.remove_suffix(1);
    return true;
}

// A letter of fonts that hold only icons.
bool isIcon(char32_t character) { return (character >= 0xE000 && character < 0xF900) || character > 0xF0000; }

// A text without its quotation marks. Icons are none.
bool appendWritten(std::string_view value, std::string& text) {
    for (size_t i = 0; i < value.size(); ++i) {
        if (value[i] != '\\') {
            text += value[i];
            continue;
        }
        constexpr size_t mostDigits = 6;
        const size_t end = std::min(
            {value.find_first_not_of("0123456789abcdefABCDEF", i + 1), value.size(), i + 1 + mostDigits});
        const auto character = static_cast<char32_t>(
            std::strtoul(std::string(value.substr(i + 1, end - i - 1)).c_str(), nullptr, 16));
        // A backslash without digits gives 0 and is refused with the control characters; isIcon
        // also refuses numbers beyond the end of Unicode. What text has gained by then is thrown
        // away by the caller.
        if (character < U' ' || isIcon(character)) return false;
        appendUtf8(character, text);
        // A blank right behind an escape belongs to it. i is left on the last character used, as
        // the loop steps on: in "\2022 a" that is the blank, and "a" comes next.
        i = end < value.size() && value[end] == ' ' ? end : end - 1;
    }
    return true;
}

// Texts and the label's attributes, as in: "Nr. " attr(id).
std::optional<std::string> parseWrittenText(std::string_view value) {
    constexpr size_t longest = 40;
    constexpr std::string_view attribute = "attr(";
    // Empty text is an answer, that nothing is written, while nullopt means that the value
    // couldn't be read. addWrittenText adds the first and leaves out the second.
    if (value == "none" || value == "normal") return std::string();
    if (value.empty() || value.size() > longest) return std::nullopt;
    std::string text;
    for (; !value.empty(); value = trimWhiteSpace(value)) {
        const bool isAttribute = value.starts_with(attribute);
        const bool isText = value.front() == '"' || value.front() == '\'';
        const size_t end = isAttribute ? value.find(')') : isText ? value.find(value.front(), 1) : value.npos;
        // Other content, such as "counter(item)", and a piece without its end make the whole value
        // unreadable.
        if (end == value.npos) return std::nullopt;
        const size_t start = isAttribute ? attribute.size() : 1;
        const std::string_view part = value.substr(start, end - start);
        if (isAttribute)
            text.append(1, CSSStyle::attributeMark)
                .append(trimWhiteSpace(part))
                .append(1, CSSStyle::attributeMark);
        else if (!appendWritten(part, text))
            return std::nullopt;
        value.remove_prefix(end + 1);
    }
    return text;
}

// Such as "● ", but no quotation mark.
bool isSign(std::string_view value) {
    const std::string text = parseWrittenText(value).value_or(std::string());
    const std::string_view written = trimWhiteSpace(text);
    if (written.empty()) return false;
    size_t at = 0;
    const char32_t sign = decodeUtf8Char(written, at);
    while (at < written.size())
        if (!isSpaceChar(decodeUtf8Char(written, at))) return false;
    return sign >= 0x80 && !isSpaceChar(sign) && !isIcon(sign) &&
           !u_hasBinaryProperty(static_cast<UChar32>(sign), UCHAR_QUOTATION_MARK);
}

// The place behind a block, from a place inside it.
size_t endOfBlock(std::string_view text, size_t position) {
    // Depth starts at 1 for the brace that opened the block, which lies before position. A block
    // that isn't closed ends with the text.
    for (int depth = 1; depth > 0 && position < text.size(); ++position)
        depth += text[position] == '{' ? 1 : text[position] == '}' ? -1 : 0;
    return position;
}

}

std::string normalizeSelector(std::string_view selector) {
    selector = trimWhiteSpace(selector);
    // A first letter is looked up as something with a class of its own inside the block, so
    // "p:first-letter" becomes "p@." and the name of that class.
    if (dropPart(selector, ":first-letter")) {
        const std::string block = normalizeSelector(selector);
        return block + (block.empty() ? "." : "@.") + std::string(firstLetterClass);
    }
    const std::string plain = withoutNegations(selector);
    const auto isCombinator = [](char c) { return c == '>' || c == '+' || c == '~'; };
    std::string key;
    bool isBehindBlank = false;
    bool isInTag = true; // whose case makes no difference
    bool isInBrackets = false;
    bool isInFormula = false; // such as "2n + 1"
    for (char c : plain) {
        if (isInFormula) {
            // "(2n + 1)" is kept as "(2n1)", so that its "+" can't be taken for a combinator.
            if (!isBlank(c) && c != '+') key += c;
            isInFormula = c != ')';
            continue;
        }
        isInFormula = c == '(';
        if (isInBrackets) {
            key += c;
            isInBrackets = c != ']';
            continue;
        }
        isInBrackets = c == '[';
        const bool isWhite = isBlank(c);
        // "@" stands for the blank between a tag and one inside it. It is written when the next
        // name begins, so blanks at the end or beside a combinator vanish: "DIV  > P.Note em"
        // becomes "div>p.Note@em".
        if (isBehindBlank && !isWhite && !key.empty() && !isCombinator(c) && !isCombinator(key.back()))
            key += '@';
        // Lower case is for what belongs to the tag; behind ".", "#" or "[" the case is kept until
        // the next tag begins.
        isInTag = isWhite || isCombinator(c) || (isInTag && c != '.' && c != '#' && c != '[');
        if (!isWhite) key += isInTag && c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
        isBehindBlank = isWhite;
    }
    constexpr std::string_view root = ":root";
    // Both "html:root.a" and ":root.a" become "html.a", so they meet under one key.
    if (key.starts_with("html:root")) key.erase(4, root.size());
    if (key.starts_with(root)) key.replace(0, root.size(), "html");
    // Nobody has followed a book's links before.
    constexpr std::string_view link = ":link";
    const size_t place = key.find(link);
    // Only a whole ":link" at the end of its tag is replaced: "a:link" becomes "a[href]", while
    // "a:link:hover" stays.
    const bool isWhole =
        place != key.npos && (place + link.size() == key.size() || isCombinator(key[place + link.size()]) ||
                              key[place + link.size()] == '@');
    if (isWhole) key.replace(place, link.size(), "[href]");
    return key;
}

// Comments go first, so that withoutVariables works on text that has none. The sheet is kept by
// pointer and has to outlive the parser's work.
CSSParser::CSSParser(std::string_view text, const std::string& basePath, CSSStyleSheet& sheet)
    : plainText(withoutVariables(withoutComments(text))),
      basePath(basePath),
      sheet(&sheet),
      inlineDeclarations(nullptr) {}

CSSParser::CSSParser(std::string_view text, const std::string& basePath, CSSDeclarationMap& declarations)
    : plainText(withoutVariables(withoutComments(text))),
      basePath(basePath),
      sheet(nullptr),
      inlineDeclarations(&declarations) {}

void CSSParser::parse() {
    while (position < text.size()) {
        const char c = text[position];
        if (state == State::Selector && c == '@' && tokenUntil(position).empty()) {
            parseAtRule();
        } else if (c == '(' && state == State::Value && isEmbeddedFileNext()) {
            position = std::min(text.find(')', position), text.size());
        } else if (endsToken(c)) {
            // The order matters: takeToken files the token by the state that it was read in, and
            // applyDelimiter then changes that state and, at "}", clears the lists.
            takeToken(position);
            startToken(position + 1);
            applyDelimiter(c);
        } else {
            ++position;
        }
    }
    if (state == State::Selector) return;
    takeToken(position);
    applyDelimiter('}'); // which the last rule lacks
}

void CSSParser::startToken(size_t at) {
    position = at;
    tokenStart = at;
}

// In which a semicolon ends nothing.
bool CSSParser::isEmbeddedFileNext() const {
    const size_t start = text.find_first_not_of(" \t\"'", position + 1);
    return start != text.npos && isEmbeddedFile(text.substr(start));
}

std::string_view CSSParser::tokenUntil(size_t end) const {
    return trimWhiteSpace(text.substr(tokenStart, end - tokenStart));
}

// A colon ends the name of a property but not a selector such as "a:hover" or a value with an
// address; a comma parts selectors and stays in values; "!" counts in values alone.
bool CSSParser::endsToken(char c) const {
    switch (c) {
    case ';':
    case '{':
    case '}':
        return true;
    case ':':
        return state == State::Name;
    case ',':
        return state == State::Selector;
    case '!':
        return state == State::Value;
    default:
        return false;
    }
}

// Files a token by the state. back() needs an entry, which "{" and ";" open before they turn to
// Name. Empty tokens are left out, so a stray ";" leaves an entry without a value, which
// finishRuleSet passes over.
void CSSParser::takeToken(size_t end) {
    const std::string_view token = tokenUntil(end);
    if (token.empty()) return;
    if (state == State::Selector) selectors.push_back(normalizeSelector(token));
    if (state == State::Name) declarations.back().name = token;
    if (state == State::Value) declarations.back().value = token;
    if (state == State::Mark) declarations.back().isImportant = equalsIgnoreCase(token, "important");
}

void CSSParser::applyDelimiter(char c) {
    const bool inDeclarations = state == State::Name || state == State::Value || state == State::Mark;
    switch (c) {
    case '!':
        state = State::Mark;
        break;
    case ':':
        state = State::Value;
        break;
    case ';':
        // A ";" or "{" where none belongs leads to Skip, in which nothing is filed until the next
        // "}".
        if (inDeclarations) declarations.emplace_back();
        state = inDeclarations ? State::Name : State::Skip;
        break;
    case '{':
        if (state == State::Selector) declarations.emplace_back();
        state = state == State::Selector ? State::Name : State::Skip;
        break;
    case '}':
        // Must run before the lists are cleared and the state changes, as it reads all three. A
        // "}" without selectors, such as the one behind a media block, just clears.
        if (state != State::Skip && !selectors.empty()) finishRuleSet();
        selectors.clear();
        declarations.clear();
        state = State::Selector;
        break;
    default:
        break;
    }
}

// Each way out has to move the token behind the "@", or parse() would meet the same one again.
void CSSParser::parseAtRule() {
    const size_t end = std::min(text.find_first_of(" \t\n\v\f\r({\"'", position), text.size());
    const std::string keyword = toLowerCase(text.substr(position, end - position));
    if (keyword == "@import") return parseImport(end);
    if (keyword == "@media") return parseMedia(end);
    if (keyword == "@keyframes") return parseKeyframes(end);
    // Read like any other rule, for "font-face".
    if (keyword == "@font-face") return startToken(position + 1);
    const bool isLine = keyword == "@charset" || keyword == "@namespace";
    const size_t stop = std::min(text.find_first_of(isLine ? ";\n\r" : ";{", end), text.size() - 1);
    startToken(text[stop] == '{' ? endOfBlock(text, stop + 1) : stop + 1);
}

bool CSSParser::isMet(std::string_view mediaQuery) const {
    return isMediaMet(mediaQuery, sheet ? sheet->page : MediaPage());
}

// url(a.css), "a.css" or 'a.css', then the media for which it holds.
void CSSParser::parseImport(size_t start) {
    start = std::min(text.find_first_not_of(blanks, start), text.size());
    const bool isQuoted = start < text.size() && (text[start] == '"' || text[start] == '\'');
    const size_t behindTarget =
        std::min(text.find(isQuoted ? text[start] : ')', start + 1), text.size() - 1) + 1;
    const size_t end = std::min(text.find_first_of(";\n\r", behindTarget), text.size());
    startToken(std::min(end + 1, text.size()));
    if (!sheet || !isMet(text.substr(behindTarget, end - behindTarget))) return;
    const std::string target(text.substr(start, behindTarget - start));
    // A quoted target keeps its quotes and is put into url(), so both ways of writing reach
    // resolveCSSUrl in one form.
    sheet->importFile(resolveCSSUrl(isQuoted ? "url(" + target + ")" : target, basePath));
}

// The rules of a block that applies are read like all others, and the brace behind them then ends nothing.
void CSSParser::parseMedia(size_t queryStart) {
    const size_t open = text.find('{', queryStart);
    if (open == text.npos) return startToken(text.size());
    startToken(isMet(text.substr(queryStart, open - queryStart)) ? open + 1 : endOfBlock(text, open + 1));
}

void CSSParser::parseKeyframes(size_t start) {
    enum class Phase { Name, Between, Property, Value };
    // In "a {from {opacity: 0}}" the phase goes from Name to Between at the first "{", to Property
    // at the second, to Value at ":" and back to Between at the first "}"; the last "}" ends the
    // loop.
    Phase phase = Phase::Name;
    std::string name;
    CSSKeyframes frames;
    CSSPropertyId property = CSSPropertyId::None;

    startToken(start);
    for (bool open = true; open && position < text.size(); ++position) {
        const char c = text[position];
        if (c != ':' && c != ';' && c != '{' && c != '}') continue;
        const std::string_view token = tokenUntil(position);
        if (token.empty() && c != '}') continue;

        const bool inFrame = phase == Phase::Property || phase == Phase::Value;
        if (c == '}') {
            if (phase == Phase::Value && !token.empty()) addKeyframeValue(frames, property, token);
            open = inFrame || (phase == Phase::Name && !token.empty());
            if (inFrame) phase = Phase::Between;
        } else if (c == '{') {
            if (phase == Phase::Between) {
                frames.push_back({parseKeyframeOffset(token), {}});
                phase = Phase::Property;
            } else if (phase == Phase::Name) {
                name = token;
                phase = Phase::Between;
            }
        } else if (phase == Phase::Value) {
            addKeyframeValue(frames, property, token);
            phase = Phase::Property;
        } else if (phase == Phase::Property) {
            property = cssPropertyId(token);
            phase = Phase::Value;
        }
        tokenStart = position + 1;
    }
    // The loop steps on once more after the closing brace, so position is already behind the
    // block.
    startToken(position);
    if (sheet) sheet->addKeyframes(name, std::make_shared<const CSSKeyframes>(std::move(frames)));
}

void CSSParser::addKeyframeValue(CSSKeyframes& frames, CSSPropertyId& property, std::string_view value) {
    if (property != CSSPropertyId::None) {
        CSSDeclarationMap& target = frames.back().declarations;
        parseDeclaration(target, property, value, basePath);
        target.dropClearedMarker();
    }
    property = CSSPropertyId::None;
}

void CSSParser::finishRuleSet() {
    Cancelling::check();
    // The last one is only what a final ";" or a name without value has opened.
    if (state == State::Name) declarations.pop_back();
    if (selectors.size() == 1 && selectors.front() == "font-face") {
        parseFontFace();
        return;
    }
    CSSDeclarationMap own;
    CSSDeclarationMap& target = inlineDeclarations ? *inlineDeclarations : own;
    // What is declared already stays, so the last declaration of a property wins, an important one first.
    for (const bool isImportant : {true, false}) {
        // From last to first: of "color: red !important; color: blue" the first pass takes red,
        // and the second finds the colour declared and drops blue.
        for (auto declaration = declarations.rbegin(); declaration != declarations.rend(); ++declaration) {
            if (declaration->isImportant != isImportant || declaration->value.empty()) continue;
            const CSSPropertyId id = cssPropertyId(declaration->name);
            if (id != CSSPropertyId::None) parseDeclaration(target, id, declaration->value, basePath);
        }
        // Between the passes, so the mark reaches what is in the map by then and not the ordinary
        // values that follow.
        if (isImportant) target.markImportant();
    }
    if (inlineDeclarations) return;
    // Inline declarations have returned above and keep the note of an image taken away; rules of a
    // sheet go without it.
    own.dropClearedMarker();
    const auto shared = std::make_shared<const CSSDeclarationMap>(std::move(own));
    for (const std::string& selector : selectors) {
        sheet->addRule(selector, shared);
        addListMarker(selector);
        addClearing(selector);
        addWrittenText(selector);
    }
}

// What is written has a place or a size of its own.
bool CSSParser::declaresBox() const {
    constexpr std::string_view ofBoxes[] = {"position",   "float",  "font-size",
                                            "visibility", "height", "width"};
    return std::ranges::any_of(declarations, [&](const Declaration& declaration) {
        return std::ranges::find(ofBoxes, declaration.name) != std::end(ofBoxes) ||
               (declaration.name == "display" && declaration.value != "inline");
    });
}

// A few words before or behind a label's own, as in ".note::before {content: 'Note: '}".
void CSSParser::addWrittenText(std::string_view selector) {
    const bool isBefore = dropPart(selector, ":before");
    const std::string_view tag = selector.substr(selector.find_last_of("@>+~") + 1);
    if (selector.empty() || tag == "q" || !(isBefore || dropPart(selector, ":after"))) return;
    const bool isMarker = isBefore && (tag == "li" || tag.starts_with("li.")); // wherever it stands
    const bool isBox = !isMarker && declaresBox();
    const auto content = std::ranges::find(declarations, "content", &Declaration::name);
    const std::optional<std::string> text =
        content == declarations.end() ? std::nullopt : parseWrittenText(content->value);
    CSSDeclarationMap written;
    // The new rule is for the tag itself: ".note:before" with the content "Note: " and a float
    // gives ".note" both BoxBefore and TextBefore.
    if (isBox) written.add(isBefore ? CSSPropertyId::BoxBefore : CSSPropertyId::BoxAfter, 1);
    if (text) written.add(isBefore ? CSSPropertyId::TextBefore : CSSPropertyId::TextAfter, *text);
    if (written.empty()) return;
    sheet->addRule(std::string(selector), std::make_shared<const CSSDeclarationMap>(std::move(written)));
}

// What stands behind a box's contents and below its floats makes the box as high as they are.
void CSSParser::addClearing(std::string_view selector) {
    const auto clear = std::ranges::find(declarations, "clear", &Declaration::name);
    if (clear == declarations.end() || clear->value == "none" || !dropPart(selector, ":after")) return;
    CSSDeclarationMap box;
    // Clearing one side is treated like clearing both. The rule goes to the tag without its
    // ":after".
    box.add(CSSPropertyId::ClearAfter, int32_t(CSSClear::Both));
    sheet->addRule(std::string(selector), std::make_shared<const CSSDeclarationMap>(std::move(box)));
}

// Some tools take the markers of lists away and write their own before the items, as text. Those of the same
// kind take their place; a list that keeps its markers has no others.
void CSSParser::addListMarker(std::string_view selector) {
    if (!dropPart(selector, ":before")) return;
    const auto content = std::ranges::find(declarations, "content", &Declaration::name);
    const std::string_view item = selector.substr(selector.find_last_of(">@+~") + 1);
    const bool isOfItem = item == "li" || item.starts_with("li.");
    if (!(isOfItem || item.starts_with('.')) || content == declarations.end()) return;

    const std::string_view text = content->value;
    const size_t counter = text.find("counter"); // such as: counter(chapter, lower-roman) ". "
    bool isNumber = counter != text.npos;
    bool isText = text.find_first_of("\"'") != text.npos && text.find_first_not_of("\"' ") != text.npos;
    // For one item without, among others.
    const bool isEmpty = text == "\"\"" || text == "''" || text == "none";
    if (!isOfItem) { // An item may be known by its class alone. What is no box shows as text anyway.
        // Words before the counter rule it out as a marker here: "Part " in front of counter(a)
        // does so, while quotes, blanks and an opening bracket don't.
        isNumber = isNumber && text.find_first_not_of("\"' (") == counter;
        isText = declaresBox() && isSign(text);
    }
    if (!isNumber && !isText && !isEmpty) return;
    const size_t end = std::min(text.find(')'), text.size());
    // The last word inside the first brackets names the kind: "counter(chapter, lower-roman)"
    // gives "lower-roman".
    const int32_t kind = cssListStyleTypeId(text.substr(0, end).substr(text.find_last_of("(, ", end) + 1));
    // Kinds for numbers must have codes above Square, since a counter whose kind has a code up to
    // Square gets Decimal instead.
    const int32_t type = isEmpty                        ? ListStyleType::None
                         : !isNumber                    ? ListStyleType::Disc
                         : kind > ListStyleType::Square ? kind
                                                        : ListStyleType::Decimal;
    CSSDeclarationMap marker;
    marker.add(CSSPropertyId::WrittenMarker, type);
    sheet->addRule(std::string(selector), std::make_shared<const CSSDeclarationMap>(std::move(marker)));
}

// Of several files the first one that the book has, and that isn't of a kind that only one browser ever read.
std::string CSSParser::findFontFile(std::string_view sources) const {
    std::string found;
    for (std::string_view source : splitCSSValue(sources, ',', true)) {
        std::string file = resolveCSSUrl(source, basePath);
        const bool isReadable = !toLowerCase(file).ends_with(".eot") && ZLFile(file).exists();
        // The first file is kept even if it can't be used, and gives way to a later one that can:
        // "a.eot, b.ttf" ends with b.ttf if the book has it, else with a.eot.
        if (found.empty() || isReadable) found = std::move(file);
        if (isReadable) break;
    }
    return found;
}

void CSSParser::parseFontFace() {
    CSSFontFace face;
    // Goes in the written order, so that a later "src" or weight replaces an earlier one.
    for (const auto& [name, value, isImportant] : declarations) {
        if (value.empty()) continue;
        if (name == "font-family") face.family = trimChar(trimChar(trimWhiteSpace(value), '"'), '\'');
        if (name == "src") face.src = findFontFile(value);
        if (name == "font-style") face.italic = value == "italic" || value == "oblique";
        // Weights come down to two, 700 from 600 upwards and 400 below, so 500 counts as 400.
        if (name == "font-weight") face.weight = parseCSSFontWeight(value) >= 600 ? 700 : 400;
    }
    if (sheet) sheet->faces.push_back(std::move(face));
}

}
