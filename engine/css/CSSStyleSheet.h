#pragma once

#include "engine/css/CSSDeclarationMap.h"
#include "engine/css/MediaQuery.h"

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class ZLFile;

// The first letter of a text is held against ":first-letter" as a tag of its own with this class.
constexpr std::string_view firstLetterClass = "zq-firstLetter";

struct CSSKeyframe {
    float offset = 0; // 0 to 1
    CSSDeclarationMap declarations;
};
using CSSKeyframes = std::vector<CSSKeyframe>;

struct CSSFontFace {
    std::string family;
    std::string src;
    int32_t weight = 400; // or 700
    int32_t italic = 0;

    bool operator==(const CSSFontFace&) const = default;
};

struct CSSRule {
    CSSDeclarationMapPtr declarations;
    int place = 0; // in the order of the sheets, where it was last added to
    bool isOfBook = true;
};

// Rules filed under their selectors, with the sheet's animations and fonts.
// A selector key is the selector as written, without white space: "p.note", "div>p", "h1+p"; a descendant is
// joined with "@" ("div@p"). A sheet is filled by one thread, and shared and only read from then on
// (CSSStyleSheetPtr).
class CSSStyleSheet {
public:
    // Selectors of a group share their declarations.
    using Rules = std::map<std::string, CSSRule, std::less<>>;

    explicit CSSStyleSheet(MediaPage page = {}) : page(page) {}

    void loadFile(const ZLFile& file);
    // url() values are resolved against the folder of the base path.
    void parseText(std::string_view text, const std::string& basePath);
    // The declarations of a text such as ".{color: red}".
    static CSSDeclarationMap parseInlineStyle(std::string_view text, const std::string& basePath);

    // What applies to an element with these selector keys, separated by spaces; later keys win.
    CSSDeclarationMap getDeclarations(std::string_view keys) const;
    // Null when no rule has that selector.
    const CSSDeclarationMap* findRule(std::string_view key) const;
    const Rules& getRules() const { return rules; }

    // Takes in what the other sheet declares, as if it stood before this one.
    bool merge(const CSSStyleSheet* other);
    // Of the reader's own sheet, rules for classes and ids stay out. All others are weaker than any of this
    // one.
    void mergeReaders(const CSSStyleSheet* other);

    // Where only a paragraph behind another is indented, as "p + p" says, no other one is: not by the reader
    // either.
    void keepFirstParagraphsEven();

    // Null when the sheet has no animation of that name.
    std::shared_ptr<const CSSKeyframes> getKeyframes(std::string_view name) const;
    const std::vector<CSSFontFace>& fontFaces() const { return faces; }

private:
    friend class CSSParser;
    void importFile(const std::string& path);
    void addRule(const std::string& key, const CSSDeclarationMapPtr& declarations);
    void addBefore(const std::string& key, const CSSRule& rule);
    void addOtherParts(const CSSStyleSheet& other);
    void addKeyframes(const std::string& name, std::shared_ptr<const CSSKeyframes> frames);

    MediaPage page;
    Rules rules;
    int firstPlace = 0, lastPlace = 0;
    std::map<std::string, std::shared_ptr<const CSSKeyframes>, std::less<>> keyframes;
    std::vector<CSSFontFace> faces;
    std::set<std::string> imports;
};

using CSSStyleSheetPtr = std::shared_ptr<const CSSStyleSheet>;

}
