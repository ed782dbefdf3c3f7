// What a BookReader does with the drawings of its file, once they are read.

#include "engine/css/CSSStyle.h"
#include "engine/model/PictureSize.h"
#include "engine/readers/BookReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace engine {

void BookReader::startDefinitions(const SharedAttributes& attributes) {
    const auto found = std::ranges::find(labels, TagKind::Svg, &BaseLabel::getKind);
    if (found == labels.end()) return;
    auto& drawing = static_cast<CSVGLabel&>(**found);
    BaseLabel& around = *labels.back();
    BaseLabel* definitions = startLabel(TagKind::Span, attributes);
    if (!definitions) return;
    around.removeLastChild();
    drawing.addDefinitions(*definitions);
}

// While it is the last thing that was read.
bool BookReader::hasWords(const CSVGLabel& drawing) const {
    return std::any_of(elements.begin() + drawing.getStartIndex() + 1, elements.end(),
                       [](const BaseElement* element) { return element != nullptr; });
}

// One without words of its own, or a small sign, stands in its line as a picture does, unless it is a part of
// the page by itself.
bool BookReader::standsInText(const CSVGLabel& drawing) const {
    const CSSStyle* style = drawing.getComputedStyle();
    const BaseLabel* outer = drawing.getParent();
    if (!style || !outer || isPrePaginated() || isDrawnGroup(drawing)) return false;
    if (style->display == CSSDisplay::Block || style->cssFloat != CSSFloat::None || style->isOutOfFlow())
        return false;
    const size_t start = static_cast<size_t>(drawing.getStartIndex());
    if (hasWords(drawing) && !drawing.isSign()) return false;
    const TagKind kind = outer->getKind();
    const bool holdsBlocks = kind == TagKind::Body || kind == TagKind::Div || kind >= TagKind::Section;
    const BaseElement* before = holdsBlocks && start > 0 ? getElement(static_cast<int>(start) - 1) : nullptr;
    return !holdsBlocks || (before && before->isText() && before->getTagLabel() == outer);
}

void BookReader::finishDrawing(CSVGLabel& drawing) {
    drawing.indexDefinitions(drawnLabels);
    if (standsInText(drawing)) {
        drawing.markInText(hasWords(drawing));
    } else {
        drawing.markBlockUpwards(true);
        elements[static_cast<size_t>(drawing.getStartIndex())]->setFollowsSpace(false);
    }
    if (sheetAroundDrawing) {
        std::tie(styleSheetKey, styleSheet) = *std::exchange(sheetAroundDrawing, {});
        styler.setStyleSheet(styleSheet);
    }
    const CSVGImageLabel* picture = isDrawnGroup(drawing) ? nullptr : drawing.findOnlyPicture();
    if (!picture || labels.size() >= maximumDepth) return;
    // Words would be lost with the drawing, and on a fixed page only a drawing keeps its measures.
    if (hasWords(drawing) || isPrePaginated()) return addImageRecord(picture->getSource());
    auto image = std::make_unique<ImageElement>(0, 0, picture->getSource(), "", "");
    image->setReadThroughPlatform(usesResourceReader());
    showAsPicture(drawing, std::move(image), picture->getAttributes());
}

// A fixed page that is nothing but one drawing takes that drawing's measures. A file that is a drawing is
// such a page whatever it holds.
void BookReader::fitPageToDrawing() {
    const BaseElement* first = getElement(0);
    if (!isPrePaginated() || !first || first->getType() != ElementType::SVG) return;
    BaseLabel* label = first->getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    auto& drawing = static_cast<CSVGLabel&>(*label);
    const bool isAlone = drawing.getEndIndex() == static_cast<int>(elements.size()) - 1;
    if (isDrawingFile) {
        const PictureSize size = readPictureSize(filePath, usesResourceReader());
        drawing.showWhole({0, 0, static_cast<float>(size.width), static_cast<float>(size.height)});
    } else if (!isAlone || !drawing.canFillPage(getContentBox())) {
        return;
    }
    drawing.setWholePage();
    const auto whole = [](float length) { return std::max(static_cast<int>(length), 1); };
    setContentSize(whole(drawing.getViewBox().width()), whole(drawing.getViewBox().height()));
}

}
