#include "engine/readers/BaseReader.h"

#include "engine/book/BookResources.h"
#include "engine/book/Settings.h"
#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/PictureSize.h"
#include "engine/model/VideoElement.h"

#include <algorithm>
#include <cmath>

namespace engine {

std::unique_ptr<BaseReader> BaseReader::clone(const BaseReader& other) {
    std::unique_ptr<BaseReader> copy(new BaseReader(other.elements));
    copy->sourcePageStyle = other.sourcePageStyle;
    copy->pageStyle = other.pageStyle;
    copy->contentBox = other.contentBox;
    return copy;
}

int BaseReader::openFile(const std::string&) { return OpenUnsupported; }
int BaseReader::openBuffer(std::string_view, const std::string&) { return OpenUnsupported; }
int BaseReader::openByteRange(const std::string&, uint32_t, uint32_t) { return OpenUnsupported; }
int BaseReader::openText(std::u16string_view) { return OpenUnsupported; }

BaseElement* BaseReader::getElement(int index) const { return getElementAt(elements, index); }

const std::vector<ImageRecord>& BaseReader::getImageList() {
    for (ImageRecord& image : images) {
        if (imagesMeasured) break;
        PictureSize size = readPictureSize(image.source, usesResourceReader());
        image.width = size.width;
        image.height = size.height;
    }
    imagesMeasured = true;
    return images;
}

void BaseReader::setPageStyle(const PageStyle* style) {
    sourcePageStyle = style;
    copyPageStyle();
}

void BaseReader::copyPageStyle() {
    const Settings& settings = Settings::getInstance();
    pageStyleVersion = settings.getPageStyleVersion();
    pageStyle = sourcePageStyle ? *sourcePageStyle : settings.getAppliedPageStyle();
}

void BaseReader::setRendition(int layout, int orientation) {
    renditionLayout = layout;
    renditionOrientation = orientation;
}

TransformMatrix BaseReader::getScreenFit() const {
    float width = std::abs(contentBox.width()), height = std::abs(contentBox.height());
    if (!isPrePaginated() || width <= 0 || height <= 0) return {};
    float screenWidth = static_cast<float>(pageStyle.getScreenWidth());
    float screenHeight = static_cast<float>(pageStyle.getScreenHeight());
    float scale = std::min(screenWidth / width, screenHeight / height);
    return {scale, 0, 0, scale, (screenWidth - width * scale) / 2, (screenHeight - height * scale) / 2};
}

void BaseReader::setContentSize(int width, int height) {
    contentBox = {0, 0, static_cast<float>(width), static_cast<float>(height)};
}

void BaseReader::updateColors() {
    if (labels.empty()) return;
    const PageStyle page = sourcePageStyle ? *sourcePageStyle : Settings::getInstance().getAppliedPageStyle();
    const CSSStyle* style = getRootLabel()->getComputedStyle();
    updateContrast(page.getForegroundColor(), page.getBackgroundColor(),
                   style ? style->getBackgroundColorValue() : -1);
}

void BaseReader::updateContrast(int text, int background, int bookBackground) {
    auto isLight = [](int color) {
        return 0.299 * (color >> 16 & 0xFF) + 0.587 * (color >> 8 & 0xFF) + 0.114 * (color & 0xFF) > 128;
    };
    textColor = text;
    backgroundColor = background;
    inverted = background != -1 && isLight(background) != isLight(bookBackground);
}

void BaseReader::restyle() {
    copyPageStyle();
    recomputeFontSizes();
}

void BaseReader::recomputeFontSizes() {
    for (const auto& style : styles)
        style->computeFontSize(getPageStyle());
}

TextElement* BaseReader::addText(char32_t character, BaseLabel* label) {
    TextElement* element = pool.take(character);
    element->setLabel(label);
    elements.push_back(element);
    return element;
}

CSSStyle* BaseReader::addStyle(std::unique_ptr<CSSStyle> style) {
    styles.push_back(std::move(style));
    return styles.back().get();
}

std::unique_ptr<CSSStyle> BaseReader::makeStyle(const std::string& selector) const {
    auto style = std::make_unique<CSSStyle>();
    if (styleSheet) style->applyDeclarations(styleSheet->getDeclarations(selector), styleSheet.get());
    style->computeFontSize(getPageStyle());
    return style;
}

std::shared_ptr<const CSSStyleSheet> BaseReader::loadStyleSheet(const std::string& path) {
    StyleSheetCache& sheets = BookResources::getInstance().getStyleSheets();
    if (auto sheet = sheets.get(path)) return sheet;
    auto sheet = std::make_shared<CSSStyleSheet>();
    sheet->loadFile(ZLFile(path));
    return sheets.put(path, std::move(sheet));
}

}
