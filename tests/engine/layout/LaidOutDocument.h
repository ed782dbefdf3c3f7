#pragma once

#include "engine/css/PageStyle.h"
#include "engine/fonts/FontSource.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BookReader.h"

#include <memory>
#include <string>
#include <vector>

namespace engine::test {

// Letters are half as wide as high, all other characters as wide as high. Full-width marks are half blank,
// "'" stands high and "_" low.
class FixedFonts : public FontSource {
public:
    std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) override;
};

// A chapter laid out on pages of 400 x 600 with margins of 20: 18 lines of 18 characters of size 20, each 30
// high.
class LaidOutDocument {
public:
    explicit LaidOutDocument(const std::string& body, const std::string& css = {},
                             const std::string& path = "/one.xhtml");

    std::unique_ptr<DocumentLayout> layOut(DocumentLayout::Purpose purpose) const;
    int pageCount() const { return layout->getPageCount(); }
    const BasePage& page(int index) const { return *layout->getPage(index); }
    // The text of each line; other elements as '#'.
    std::vector<std::string> lines(int page = 0) const;
    // Of all pages, without spaces at line ends.
    std::string text() const;
    const BaseElement& element(int index) const { return *reader.getElement(index); }
    // Where an element stands, and the first one of a text.
    Rect place(int index) const;
    Rect placeOf(const std::u32string& text) const;
    float baselineOf(const std::u32string& text) const { return placeOf(text).bottom; }

    PageStyle pageStyle;
    BookReader reader;
    std::unique_ptr<DocumentLayout> layout;
};

// A style sheet for blocks that touch each other and begin at their edge.
inline const std::string Plain = "p, h1, h2, div { margin: 0; text-indent: 0 } ";

std::string repeat(const std::string& text, int count);

}
