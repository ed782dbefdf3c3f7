/*
 * Writes a MathML formula as a line of text, with signs and brackets where the layout would show
 * structure. findTag tells how the parts of an element are joined, startTag opens an entry for it
 * and gives the style of its part, and endTag closes it and has writeSigns put signs around its
 * elements. Tags must close in the order of nesting, since endTag hands terms, fractions and the
 * last element on to the tag around, where the next part is judged by them.
 */
#include "engine/readers/FormulaLine.h"

#include "engine/model/TextElement.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"
#include "engine/xml/XMLReader.h"

#include <algorithm>
#include <string>
#include <utility>

namespace engine {

namespace {

using Tag = FormulaLine::Tag;

// '^' is raised and '_' lowered. '|' stands apart from what comes before it, and ';' is another row. 'n' is
// divided by '/'. The root of 'r' with the number 'i' is raised to 1/i. The last of them also stands for all
// parts behind it.
constexpr Tag cells{Tag::Cells, " |"};
constexpr std::pair<std::string_view, Tag> tags[] = {{"math", {Tag::Formula}},
                                                     {"mo", {Tag::Operator}},
                                                     {"msup", {Tag::Scripts, " ^"}},
                                                     {"msub", {Tag::Scripts, " _"}},
                                                     {"munder", {Tag::Scripts, " _"}},
                                                     {"msubsup", {Tag::Scripts, " _^"}},
                                                     {"mroot", {Tag::Scripts, "ri"}},
                                                     {"munderover", {Tag::Scripts, " _^"}},
                                                     {"msqrt", {Tag::Root}},
                                                     {"mfrac", {Tag::Fraction, "n/"}},
                                                     {"mtr", cells},
                                                     {"mtable", {Tag::Cells, " ;"}}};

bool isOneOf(std::u32string_view signs, char32_t sign) { return signs.find(sign) != signs.npos; }

bool isRelation(const BaseElement* element) {
    return element && isOneOf(U"=≈≡≠<>≤≥⩽⩾∼≃≅∝→⇒⇔⟹⟺", getCharacter(*element));
}

}

// The answer points into tags, cells or fences and is kept in openTags, so fences must leave its
// elements in place when it grows. Null stands for a name that needs no signs.
const Tag* FormulaLine::findTag(std::string_view name, const char** attributes) {
    name = XMLReader::withoutPrefix(name);
    if (!name.starts_with('m')) return nullptr;
    const auto findSign = [&](const char* attribute, char32_t usual) {
        const char* sign = XMLReader::attributeValue(attributes, attribute);
        size_t at = 0;
        // A missing attribute gives the usual sign, an empty one gives none.
        return !sign ? usual : *sign ? decodeUtf8Char(sign, at) : U'\0';
    };
    if (name == "mfenced")
        return &fences.emplace_back(Tag::Fence, " ,", findSign("open", U'('), findSign("close", U')'),
                                    findSign("separators", U','));
    const char* line = name == "mfrac" ? XMLReader::attributeValue(attributes, "linethickness") : nullptr;
    if (line && *line == '0' && stringToFloat(line) == 0) return &cells; // "n over k" is no fraction
    const auto found = std::ranges::find(tags, name, [](const auto& tag) { return tag.first; });
    return found == std::end(tags) ? nullptr : &found->second;
}

std::string_view FormulaLine::startTag(const Tag* tag) {
    const auto next = static_cast<int>(owner.getElements().size());
    char part = ' ';
    if (isOpen()) {
        OpenTag& around = openTags.back();
        const std::string_view parts = around.tag ? around.tag->parts : std::string_view();
        // The parts of msubsup get ' ', '_' and '^' in turn. Further parts repeat the last letter,
        // so from the second cell of a row on it is '|'.
        if (!parts.empty()) part = parts[std::min<size_t>(around.partCount, parts.size() - 1)];
        ++around.partCount;
    }
    // next is the place of an element still to come. If none is added, endTag finds nothing there
    // and writes no signs.
    openTags.push_back({.tag = tag, .first = next, .last = next, .part = part});
    return part == '^' || part == 'i' ? "zq-raised" : part == '_' ? "zq-lowered" : "";
}

void FormulaLine::endTag() {
    constexpr std::u32string_view opening = U"([{⟨〈", closing = U")]}⟩〉!%";
    constexpr char32_t firstInvisible = 0x2061, lastInvisible = 0x2064;
    OpenTag tag = openTags.back();
    openTags.pop_back();
    BaseElement* first = owner.getElement(tag.first);
    if (!isOpen() || !first) return;
    const char32_t sign = tag.tag && tag.tag->kind == Tag::Operator ? getCharacter(*first) : 0;
    // Signs that can't be seen, such as invisible times, leave terms and spacing as they were.
    if (sign >= firstInvisible && sign <= lastInvisible) return;

    OpenTag& around = openTags.back();
    // For rows: "x=1" and "y=2" get a ';' between them, while "=3" goes on with the row above
    // unless that ended with a reason. This has to be read before endsWithReason is set for the
    // new row.
    const BaseElement* before = tag.part == ';' ? owner.getElement(around.last) : nullptr;
    // A row that ends in a sign of these goes on in the next one, as one does before a relation.
    const bool goesOn = before && (isOneOf(U",;.:+-−=×·⋅", getCharacter(*before)) ||
                                   (isRelation(first) && !around.endsWithReason));
    if (before && around.last < tag.first && !goesOn) owner.writeAround(around.last, around.last, {}, U";");
    // A cell of its own behind "=b", as in "a =b by Theorem 1".
    around.endsWithReason = tag.lastPart > tag.first && !isRelation(owner.getElement(tag.lastPart)) &&
                            !isRelation(owner.getElement(tag.lastPart - 1));
    around.lastPart = tag.first;
    if (owner.getElements().back()) tag.last = static_cast<int>(owner.getElements().size()) - 1;
    around.last = tag.last;
    if (tag.partCount == 0) tag.terms = 1;
    around.terms += writeSigns(tag, around.tag);

    // "3 1/2" and "1/2 (a+b)" are something else without their space.
    tag.isFraction |= tag.tag && tag.tag->kind == Tag::Fraction;
    // In "3 1/2" a fraction comes behind a term, in "1/2 (a+b)" an opening sign behind a fraction.
    // A "+" behind a fraction needs no space.
    const bool isBesideFraction = (around.endsWithTerm && tag.isFraction) ||
                                  (around.endsWithFraction && (!sign || isOneOf(opening, sign)));
    if (tag.part == '|' || tag.part == ';' || (tag.part == ' ' && isBesideFraction))
        first->setFollowsSpace(true);
    around.endsWithTerm = !sign || isOneOf(closing, sign);
    around.endsWithFraction = tag.isFraction || tag.endsWithFraction;
    // A row around nothing but a fraction counts as one itself; a second part takes that back.
    around.isFraction = tag.isFraction && around.partCount == 1;
}

// Answers how many terms it is for the tag around it.
int FormulaLine::writeSigns(const OpenTag& tag, const Tag* around) const {
    int terms = tag.terms;
    if (tag.part == ' ' && (!tag.tag || tag.tag->kind == Tag::Operator)) return terms;
    std::u32string before, after;
    // Later calls put their sign further out and read terms anew. The root of x+1 has three terms
    // and gives "√(x+1)"; after that it is one term and gets no more brackets as a numerator.
    const auto enclose = [&](std::u32string_view sign) {
        before.insert(0, std::u32string(sign) + (terms > 1 ? U"(" : U""));
        if (terms > 1) after += U')';
    };
    if (tag.tag) {
        const auto [kind, parts, open, close, between] = *tag.tag;
        if (kind == Tag::Root) enclose(U"√");
        if (open) before += open;
        if (close) after += close;
        // Two, so that a fraction within a fraction gets its brackets: "(1/2)/3".
        if (kind == Tag::Fraction) terms = 2;
        if (kind == Tag::Fraction && tag.part == ' ' && around && around->kind == Tag::Scripts) enclose(U"");
        if (kind == Tag::Root || kind == Tag::Scripts || kind == Tag::Fence) terms = 1;
    }
    if (tag.part == 'n' || tag.part == 'r') enclose(U"");
    if (tag.part == '/') enclose(U"/");
    if (tag.part == 'i') enclose(U"1/");
    // The part ',' comes from tags in fences alone, so around isn't null here.
    if (tag.part == ',' && around->between) before.insert(0, 1, around->between);
    if (!before.empty() || !after.empty()) owner.writeAround(tag.first, tag.last, before, after);
    return terms;
}

}
