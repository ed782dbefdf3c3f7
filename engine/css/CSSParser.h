#pragma once

#include "engine/css/CSSStyleSheet.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// One pass over a text of CSS. What can't be read is skipped up to the next closing brace.
class CSSParser {
public:
    // Files the rules in a sheet.
    CSSParser(std::string_view text, const std::string& basePath, CSSStyleSheet& sheet);
    // Gathers all declarations in one map.
    CSSParser(std::string_view text, const std::string& basePath, CSSDeclarationMap& declarations);

    void parse();

private:
    enum class State { Selector, Name, Value, Mark, Skip };
    struct Declaration {
        std::string_view name, value;
        bool isImportant = false;
    };

    bool endsToken(char c) const;
    void takeToken(size_t end);
    void applyDelimiter(char c);
    std::string_view tokenUntil(size_t end) const;
    bool isEmbeddedFileNext() const;
    void startToken(size_t at);

    void parseAtRule();
    void parseImport(size_t start);
    void parseMedia(size_t queryStart);
    void parseKeyframes(size_t start);
    void addKeyframeValue(CSSKeyframes& frames, CSSPropertyId& property, std::string_view value);

    void finishRuleSet();
    void addListMarker(std::string_view selector);
    void addClearing(std::string_view selector);
    void addWrittenText(std::string_view selector);
    bool declaresBox() const;
    void parseFontFace();
    std::string findFontFile(std::string_view sources) const;
    bool isMet(std::string_view mediaQuery) const;

    const std::string plainText; // without comments and variables
    const std::string_view text{plainText};
    const std::string& basePath;
    CSSStyleSheet* const sheet;
    CSSDeclarationMap* const inlineDeclarations;

    State state = State::Selector;
    size_t position = 0;
    size_t tokenStart = 0;
    std::vector<std::string> selectors;
    std::vector<Declaration> declarations;
};

// The key under which a selector's rules are filed.
std::string normalizeSelector(std::string_view selector);

}
