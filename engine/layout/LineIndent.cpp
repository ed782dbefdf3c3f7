// How far in the first line of a paragraph begins.

#include "engine/css/CSSStyle.h"
#include "engine/layout/LineFiller.h"
#include "engine/layout/Tolerance.h"
#include "engine/layout/WidePages.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>

namespace engine {

namespace {

// In large print the text is as large as a title, but it goes on in the next block.
bool isAmongEquals(const BaseLabel& block) {
    const float size = block.getComputedStyle()->fontSize;
    for (const auto step : {&BaseLabel::getPreviousSibling, &BaseLabel::getNextSibling}) {
        constexpr int farthest = 4; // empty lines and the space between tags may part them
        const BaseLabel* other = (block.*step)();
        for (int i = 0; other && i < farthest; ++i, other = (other->*step)()) {
            const CSSStyle* style = other->getComputedStyle();
            const bool isText = isBlockTag(other->getKind()) && !isHeadingTag(other->getKind());
            if (isText && same(style->fontSize, size)) return true;
        }
    }
    return false;
}

// Signatures, dates and the like, whose margin, or that of a box around them alone, sets them apart.
bool standsFarIn(const BaseLabel& block, const PageRoom& page) {
    constexpr float farIn = 6; // in em
    float margin = 0;
    for (const BaseLabel* box = &block; box && box->getKind() != TagKind::Body; box = box->getParent()) {
        const bool holdsMore =
            box->getStartIndex() != block.getStartIndex() || box->getEndIndex() != block.getEndIndex();
        if (holdsMore) break;
        margin += box->getComputedStyle()->getBoxEdge(SideLeft, page.contentWidth);
    }
    return margin >= farIn * block.getComputedStyle()->fontSize;
}

// Titles have no use for an indent that their book doesn't ask for, signatures and notes at a side no room.
bool needsNoIndent(const BaseLabel& block, const PageRoom& page, const LineRequest& request) {
    constexpr float narrowBox = 8, smallestTitle = 1.4f; // in em
    const CSSStyle& style = *block.getComputedStyle();
    const float width = request.area.width();
    const bool isNarrow =
        request.fullWidth && width < narrowBox * style.fontSize && width < page.contentWidth / 2;
    const bool isTitle = style.fontSize > smallestTitle * static_cast<float>(style.baseFontSize);
    const bool isLabel = style.display == CSSDisplay::InlineBlock || style.display == CSSDisplay::Table;
    return isNarrow || isLabel || (isTitle && !isAmongEquals(block)) || standsFarIn(block, page);
}

// Of the no-break spaces by which converters indent a paragraph, as its style sheet does.
float measureNarrowBlanks(const InlineText& text, int first) {
    constexpr int fewest = 4;
    int end = first;
    while (end <= text.lastIndex() && text[end].isText() && text.character(end) == NoBreakSpace)
        ++end;
    return end - first < fewest ? 0 : text.widthOf(first, end - 1);
}

// How wide the text is up to its first break, at most as wide as told.
float measureUpToBreak(const InlineText& text, int first, float most) {
    int end = first;
    const auto mayFit = static_cast<int>(most); // no visible letter is narrower than a pixel
    while (end <= text.lastIndex() && end - first <= mayFit && text[end].isText())
        ++end;
    const bool isWhole = end > text.lastIndex() || text[end].type == ElementType::Br;
    return isWhole ? std::min(text.widthOf(first, end - 1), most) : most;
}

}

// Indented as its style says, unless it is a title or the like, and never so far that its text has no room.
float LineFiller::findParagraphStart() const {
    const InlineRun& run = text.runOf(first);
    if (run.textAlign == TextAlign::Right || run.textAlign == TextAlign::Center) return area.left;
    const BaseLabel* block = findOutwards<const BaseLabel>(run.label, &BaseLabel::isShownAsBlock);
    const CSSStyle* style = block ? block->getComputedStyle() : run.style;
    // Its first words, such as a button, have a say where the block has none. A float in it is one, too.
    const BaseLabel* own = findOutwards<const BaseLabel>(run.label, &BaseLabel::isSpecialBlock);
    const CSSStyle* ownStyle = own ? own->getComputedStyle() : style;
    const CSSStyle* asking = ownStyle->isDeclared(CSSPropertyId::TextIndent) ? ownStyle : run.style;
    const bool isDeclared = asking->isDeclared(CSSPropertyId::TextIndent);
    if (block && !isDeclared) {
        const int end = text.firstBreak(); // the lines of verses and addresses begin below each other
        const bool isVerse =
            end > first && end < text.lastIndex() && text.widthOf(first, end - 1) <= area.width();
        if (isVerse || needsNoIndent(*block, page, request)) return area.left;
    }

    // By the size of the block's letters, whatever the first ones are.
    const float declared = style->resolveLength(asking->textIndent, page.contentWidth);
    const float asked = declared > 0 ? std::max(declared - measureNarrowBlanks(text, first), 0.0f) : declared;
    // A signature stands as far to the right as its book asks, and other text has half of the line.
    const float room = area.width();
    const float width = asked > WidePages::usualIndent(room) ? measureUpToBreak(text, first, room) : 0;
    const float start = area.left + std::min(asked, WidePages::mostIndent(room, width, run.fontSize));
    if (style->keepsPixelUnits()) return start;
    const float pageMargin = (page.width - page.contentWidth) / 2;
    const bool isInCell = exceeds(request.edge, pageMargin); // where the margin of verses may have shrunk
    return std::max(start, std::min(area.left, isInCell ? request.edge : pageMargin - run.fontSize / 2));
}

}
