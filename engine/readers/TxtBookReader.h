#pragma once

#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"
#include "engine/readers/TxtReader.h"

namespace engine {

// One chapter of a plain text book: a heading or paragraph for each line that is not blank. The default style
// sheet's rules for ".sectionHeading", ".bodyContent" and "body" give it its looks.
class TxtBookReader : public TxtReader {
public:
    TxtBookReader(const std::string& defaultStyleSheetPath, TextEncoding encoding)
        : TxtReader(defaultStyleSheetPath, encoding) {}

protected:
    void beginDocument() override;
    void addLine(std::u16string_view line, uint32_t offset) override;
    void endDocument(const std::string& path, std::string_view content) override;

private:
    struct LineLook {
        TagKind kind;
        SharedAttributes attributes;
        CSSStyle* style;
    };
    LineLook makeLook(TagKind kind, const std::string& selector);

    LineLook heading, paragraph;
};

}
