#include "engine/readers/BaseReader.h"

#include "engine/css/CSSStyle.h"
#include "engine/entry/Application.h"
#include "engine/files/ZLFile.h"
#include "engine/layout/BasePage.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/PageStyle.h"
#include "engine/model/PictureSize.h"

namespace engine {

BaseReader::BaseReader(const std::string& defaultStyleSheetPath)
    : elements(ownElements), defaultStyleSheetPath(defaultStyleSheetPath) {
    elements.reserve(10000);
    if (!defaultStyleSheetPath.empty()) styleSheet = loadStyleSheet(defaultStyleSheetPath);
    const PageStyle& page = Application::getInstance().getPageStyle();
    setContentSize(page.getScreenWidth(), page.getScreenHeight());
}

BaseReader::BaseReader(ElementList& borrowed) : elements(borrowed) {}

BaseReader::~BaseReader() {
    for (BaseElement* element : ownElements) {
        if (element && !element->isText()) delete element;
    }
}

std::unique_ptr<BaseReader> BaseReader::clone(const BaseReader& other) {
    std::unique_ptr<BaseReader> copy(new BaseReader(other.elements));
    copy->ownPageStyle = other.ownPageStyle;
    copy->contentBox = other.contentBox;
    return copy;
}

int BaseReader::openFile(const std::string&) { return OpenUnsupported; }
int BaseReader::openBuffer(std::string_view, const std::string&) { return OpenUnsupported; }
int BaseReader::openByteRange(const std::string&, uint32_t, uint32_t) { return OpenUnsupported; }
int BaseReader::openText(std::u16string_view) { return OpenUnsupported; }

BaseElement* BaseReader::getElement(int index) const {
    return index >= 0 && index < static_cast<int>(elements.size()) ? elements[index] : nullptr;
}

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

PageStyle& BaseReader::getPageStyle() const {
    return ownPageStyle ? *ownPageStyle : Application::getInstance().getPageStyle();
}

void BaseReader::setRendition(int layout, int orientation) {
    renditionLayout = layout;
    renditionOrientation = orientation;
}

void BaseReader::setContentSize(int width, int height) {
    contentBox = {0, 0, static_cast<float>(width), static_cast<float>(height)};
}

bool BaseReader::findLineByElementIndex(int elementIndex, int& pageIndex, int& lineIndex) const {
    for (int page = getPageCount() - 1; page >= 0; --page) {
        PageLine* line = nullptr;
        if (!pages[page]->findLineByElementIndex(elementIndex, line, lineIndex)) continue;
        pageIndex = page;
        return true;
    }
    return false;
}

void BaseReader::updateColors() {
    if (labels.empty()) return;
    const PageStyle& page = getPageStyle();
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
    recomputeFontSizes();
    restyled = true;
}

void BaseReader::restyleAndPaginate() {
    recomputeFontSizes();
    paginate(0);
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
    Application& application = Application::getInstance();
    if (auto sheet = application.getStyleSheet(path)) return sheet;
    auto sheet = std::make_shared<CSSStyleSheet>();
    sheet->loadFile(ZLFile(path));
    return application.putStyleSheet(path, std::move(sheet));
}

}
