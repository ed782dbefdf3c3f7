#pragma once

#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"
#include "engine/readers/ChapterHeading.h"
#include "engine/readers/TxtReader.h"
#include "engine/readers/WrappedText.h"

namespace engine {

// One chapter of a plain text book: a heading or paragraph for each line that is not blank, or for the lines
// that a wrapped text has of it. The default style sheet's rules for ".sectionHeading", ".bodyContent" and
// "body" give it its looks.
class TxtBookReader : public TxtReader {
public:
    TxtBookReader(const std::string& defaultStyleSheetPath, TextEncoding encoding)
        : TxtReader(defaultStyleSheetPath, encoding) {}

protected:
    void beginDocument(std::string_view content) override;
    void addLine(std::u16string_view line, uint32_t offset) override;
    void endDocument(const std::string& path, std::string_view content) override;

private:
    struct LineLook {
        TagKind kind;
        SharedAttributes attributes;
        CSSStyle* style;
    };
    LineLook makeLook(TagKind kind, const std::string& selector);
    BaseLabel* startLabel(const LineLook& look);
    bool heads(const ChapterHeading& line) const;
    void takeBackHeading();

    LineLook heading, paragraph;
    WrappedText wrapped;
    BaseLabel* lastLabel = nullptr;
    ChapterHeading headingAbove; // right above, but for blank lines
    size_t lastLength = 0;       // of the line before
};

}
