/*
 * Collects rules by selector from files, text and other sheets, and joins them into the
 * declarations that a list of selectors asks for. Text goes through the parser, which gets the
 * sheet itself as its target; imported files come back in through loadFile. Within one sheet a
 * later rule wins, while whatever is merged in from another sheet only fills gaps, so the stronger
 * sheet must be the one merged into. Declaration maps are shared and constant, so joining two
 * always makes a new map.
 */
#include "engine/css/CSSStyleSheet.h"

#include "engine/css/CSSParser.h"
#include "engine/files/FileContent.h"
#include "engine/files/FileEncoding.h"
#include "engine/files/ZLFile.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {

// Class and id selectors are a book's own; a few of the default sheet hold for every book.
bool isTypeRule(std::string_view key) {
    // So "p" and "p+p" pass, while "p.note" doesn't.
    return key.find_first_of(".#") == key.npos || key.find("zq-bleedBottom") != key.npos;
}

}

void CSSStyleSheet::loadFile(const ZLFile& file) {
    const FileContent content = readFileContent(file.path());
    if (!content) return;
    const TextEncoding encoding = detectTextEncoding(content.bytes());
    // Only these two are converted; bytes in other encodings reach the parser as they are.
    if (encoding == TextEncoding::Utf16LE || encoding == TextEncoding::Utf16BE)
        parseText(convertEncoding(encodingName(encoding), "UTF-8", content.bytes()), file.path());
    else
        parseText(content.bytes(), file.path());
}

void CSSStyleSheet::parseText(std::string_view text, const std::string& basePath) {
    CSSParser(text, basePath, *this).parse();
}

CSSDeclarationMap CSSStyleSheet::parseInlineStyle(std::string_view text, const std::string& basePath) {
    CSSDeclarationMap declarations;
    CSSParser(text, basePath, declarations).parse();
    return declarations;
}

// Each file once, so that files which import each other come to an end.
void CSSStyleSheet::importFile(const std::string& path) {
    constexpr size_t mostImports = 20;
    if (imports.size() >= mostImports || !toLowerCase(path).ends_with(".css")) return;
    // The path is noted before the file is read, so an import that leads back to it finds it known
    // and stops.
    if (imports.insert(path).second) loadFile(ZLFile(path));
}

void CSSStyleSheet::addRule(const std::string& key, const CSSDeclarationMapPtr& declarations) {
    CSSRule& rule = rules[key];
    // A repeated selector moves to the newest place, even though its older declarations live on.
    rule.place = ++lastPlace;
    if (!rule.declarations) {
        rule.declarations = declarations;
        return;
    }
    // The new declarations are the base and the old ones fill in: after a red "p" with a margin, a
    // blue "p" is blue and keeps the margin.
    CSSDeclarationMap joined = *declarations;
    joined.addMissing(*rule.declarations);
    rule.declarations = std::make_shared<const CSSDeclarationMap>(std::move(joined));
}

// What the selector declares already stays.
void CSSStyleSheet::addBefore(const std::string& key, const CSSRule& rule) {
    // A known selector also keeps its place and its isOfBook; the rule passed in must have
    // declarations.
    const auto [known, isNew] = rules.try_emplace(key, rule);
    if (isNew) return;
    CSSDeclarationMap joined = *known->second.declarations;
    joined.addMissing(*rule.declarations);
    known->second.declarations = std::make_shared<const CSSDeclarationMap>(std::move(joined));
}

// The first frames of a name stay.
void CSSStyleSheet::addKeyframes(const std::string& name, std::shared_ptr<const CSSKeyframes> frames) {
    keyframes.try_emplace(name, std::move(frames));
}

const CSSDeclarationMap* CSSStyleSheet::findRule(std::string_view key) const {
    const auto found = rules.find(key);
    return found == rules.end() ? nullptr : found->second.declarations.get();
}

CSSDeclarationMap CSSStyleSheet::getDeclarations(std::string_view keys) const {
    CSSDeclarationMap result;
    const auto parts = splitString(keys, " ");
    // Goes backwards because addMissing never replaces: the last selector named wins.
    for (auto key = parts.rbegin(); key != parts.rend(); ++key)
        if (const CSSDeclarationMap* rule = findRule(*key)) result.addMissing(*rule);
    return result;
}

bool CSSStyleSheet::merge(const CSSStyleSheet* other) {
    if (!other) return false;
    // Moves the other sheet's places to just before this one's. With a firstPlace of 1 and other
    // places from 1 to 5 the shift is -5, so they become -4 to 0, and firstPlace drops to -4 for
    // the next merge.
    const int shift = firstPlace - other->lastPlace - 1;
    for (const auto& [key, rule] : other->rules)
        addBefore(key, {rule.declarations, rule.place + shift, rule.isOfBook});
    firstPlace = other->firstPlace + shift;
    addOtherParts(*other);
    return true;
}

void CSSStyleSheet::mergeReaders(const CSSStyleSheet* other) {
    if (!other) return;
    const auto all = rules.find("*");
    for (const auto& [key, rule] : other->rules) {
        if (!isTypeRule(key)) continue;
        CSSDeclarationMap declarations = *rule.declarations;
        // This sheet's "*" would otherwise lose to the other's type rules, which name the element
        // more closely.
        if (all != rules.end()) declarations.override(*all->second.declarations);
        addBefore(key,
                  {std::make_shared<const CSSDeclarationMap>(std::move(declarations)), rule.place, false});
    }
    addOtherParts(*other);
}

void CSSStyleSheet::addOtherParts(const CSSStyleSheet& other) {
    for (const auto& [name, frames] : other.keyframes)
        addKeyframes(name, frames);
    // Appended, so this sheet's own faces come first.
    faces.insert(faces.end(), other.faces.begin(), other.faces.end());
}

// When only following paragraphs declare an indent, "p" gets one of zero. An indent that "p"
// declares itself stays, since addBefore only fills gaps.
void CSSStyleSheet::keepFirstParagraphsEven() {
    const CSSDeclarationMap* later = findRule("p+p");
    if (!later || !later->contains(CSSPropertyId::TextIndent)) return;
    CSSDeclarationMap even;
    even.set(CSSPropertyId::TextIndent, CSSLength());
    addBefore("p", {std::make_shared<const CSSDeclarationMap>(std::move(even)), firstPlace, true});
}

// Gives null for an unknown name.
std::shared_ptr<const CSSKeyframes> CSSStyleSheet::getKeyframes(std::string_view name) const {
    const auto found = keyframes.find(name);
    return found == keyframes.end() ? nullptr : found->second;
}

}
