/*
 * Lays out a small chapter on a page of known measures and tells where its text ended up. The
 * constructor sets the page, opens the wrapped body, restyles it and runs the layout; the queries
 * then read that finished layout. They speak of elements by their index in the reader, which is
 * also how lines refer to their content.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include "engine/css/CSSStyle.h"
#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

namespace engine::test {

namespace {

class FixedFont : public MeasuredFont {
public:
    FixedFont(float size, bool western) : size(size), western(western) {}
    GlyphMetrics measure(char32_t character) const override {
        // At size 20 a letter rises 16 above the baseline and reaches 4 below it. The negative
        // value lets "'" end 10 above the baseline. Marks that may not end or start a line have a
        // blank half, but not in the western font.
        return {western ? size / 2 : size, character == '_' ? 0 : 0.8f * size,
                character == '\'' ? -0.5f * size : 0.2f * size,
                !western && isLineEndForbidden(character) ? size / 2 : 0,
                !western && isLineStartForbidden(character) ? size / 2 : 0};
    }

private:
    float size;
    bool western;
};

std::string document(const std::string& body, const std::string& css) {
    // Body and style sheet go in as they are, so callers write entities and well-formed tags
    // themselves.
    return "<html xmlns='http://www.w3.org/1999/xhtml'><head><style type='text/css'>" + css +
           "</style></head><body>" + body + "</body></html>";
}

}

// Takes nothing but the size from the style, so bold or italic text is as wide as plain text.
std::shared_ptr<const MeasuredFont> FixedFonts::getFont(const CSSStyle& style, bool western) {
    return std::make_shared<FixedFont>(style.fontSize, western);
}

LaidOutDocument::LaidOutDocument(const std::string& body, const std::string& css, const std::string& path) {
    pageStyle.setScreenWidth(400);
    pageStyle.setScreenHeight(600);
    pageStyle.setMarginTop(20);
    pageStyle.setMarginBottom(20);
    pageStyle.setMarginHorizontal(20);
    pageStyle.setNumberOfCharsOneLine(18);
    pageStyle.getFontSize();
    // The reader gets the address of a member that is declared before it and so is destroyed after
    // it.
    reader.setPageStyle(&pageStyle);
    EXPECT_EQ(reader.openBuffer(document(body, css), path), Opened);

    reader.restyle();
    layout = layOut(DocumentLayout::Purpose::Drawing);
}

// Leaves the member layout alone, so a test can compare a layout for another purpose with the one
// for drawing.
std::unique_ptr<DocumentLayout> LaidOutDocument::layOut(DocumentLayout::Purpose purpose) const {
    auto made = std::make_unique<DocumentLayout>(reader, pageStyle, purpose, std::make_shared<FixedFonts>());
    made->run();
    return made;
}

std::vector<std::string> LaidOutDocument::lines(int pageIndex) const {
    std::vector<std::string> result;
    for (const auto& line : page(pageIndex).getLines()) {
        std::string& text = result.emplace_back();
        // The end index belongs to the line, hence the "<=".
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            char32_t character = getCharacter(element(i));
            appendUtf8(character ? character : U'#', text);
        }
        // The hyphen at a line's end is no element, so it is added here and shows up in text() as
        // well.
        if (line->isHyphenated()) text += '-';
    }
    return result;
}

std::string LaidOutDocument::text() const {
    std::string all;
    for (int i = 0; i < pageCount(); ++i)
        for (const std::string& line : lines(i))
            all += line;
    return all;
}

Rect LaidOutDocument::place(int index) const {
    // findLine also reports the page, which is of no use here.
    int page = -1;
    if (const PageLine* line = layout->findLine(index, page)) return line->getPlace(index);
    ADD_FAILURE() << "no line holds element " << index;
    return {};
}

Rect LaidOutDocument::placeOf(const std::u32string& text) const {
    const ElementList& elements = reader.getElements();
    // Adding on the left avoids the unsigned wrap that a subtraction would bring when the text is
    // longer than the chapter. A missing element ends a match.
    for (size_t i = 0; i + text.size() <= elements.size(); ++i) {
        size_t matching = 0;
        while (matching < text.size() && elements[i + matching] &&
               getCharacter(*elements[i + matching]) == text[matching])
            ++matching;
        // The rectangle is that of the text's first character, so the right edge of "he" is the
        // right edge of its "h".
        if (matching == text.size()) return place(static_cast<int>(i));
    }
    ADD_FAILURE() << "no such text";
    return {};
}

std::string repeat(const std::string& text, int count) {
    std::string all;
    for (int i = 0; i < count; ++i)
        all += text;
    return all;
}

}
