/*
 * Holds what readers of documents have in common: the elements, labels and styles they build, and
 * the type sizes that follow from a page style. The open operations here only answer
 * OpenUnsupported, for subclasses to override. Once a document is built, restyle copies the page
 * style and computes the sizes from it, while isStyledForNow tells whether they still match the
 * settings.
 */
#include "engine/readers/BaseReader.h"

#include "engine/book/BookResources.h"
#include "engine/book/Settings.h"
#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/PictureSize.h"
#include "engine/model/VideoElement.h"

#include <algorithm>

namespace engine {

BaseReader::BaseReader(const std::string& defaultStyleSheetPath)
    : defaultStyleSheetPath(defaultStyleSheetPath) {
    if (!defaultStyleSheetPath.empty()) styleSheet = loadStyleSheet(defaultStyleSheetPath);
    copyPageStyle();
    setContentSize(pageStyle.getScreenWidth(), pageStyle.getScreenHeight());
    // setContentSize marks the size as the document's own, which the screen's is not.
    hasContentSize = false;
}

BaseReader::~BaseReader() = default;

int BaseReader::openFile(const std::string&) { return OpenUnsupported; }
int BaseReader::openBuffer(std::string_view, const std::string&) { return OpenUnsupported; }
int BaseReader::openByteRange(const std::string&, uint32_t, uint32_t) { return OpenUnsupported; }
int BaseReader::openText(std::u16string_view) { return OpenUnsupported; }

BaseElement* BaseReader::getElement(int index) const { return getElementAt(elements, index); }

std::vector<ImageRecord> BaseReader::getImageList() const {
    // The sizes go into a copy and are read anew at each call; the stored records keep only their
    // sources.
    std::vector<ImageRecord> measured = images;
    for (ImageRecord& image : measured) {
        PictureSize size = readPictureSize(image.source, usesResourceReader());
        image.width = size.width;
        image.height = size.height;
    }
    return measured;
}

void BaseReader::setPageStyle(const PageStyle* style) {
    sourcePageStyle = style;
    copyPageStyle();
}

void BaseReader::copyPageStyle() {
    const Settings& settings = Settings::getInstance();
    // The number is read before the style. If the settings change in between, the old number stays
    // here and isStyledForNow asks for another restyling.
    pageStyleVersion = settings.getPageStyleVersion();
    pageStyle = sourcePageStyle ? *sourcePageStyle : settings.getAppliedPageStyle();
}

void BaseReader::setRendition(int layout, int orientation) {
    renditionLayout = layout;
    renditionOrientation = orientation;
}

void BaseReader::setContentSize(int width, int height) {
    contentBox = {0, 0, static_cast<float>(width), static_cast<float>(height)};
    hasContentSize = true;
}

PageColours BaseReader::getColours() const {
    // Taken from the source and not from the copy in pageStyle, so new colours show without a
    // restyling.
    const PageStyle page = sourcePageStyle ? *sourcePageStyle : Settings::getInstance().getAppliedPageStyle();
    const CSSStyle* root = getRootLabel() ? getRootLabel()->getComputedStyle() : nullptr;
    const int bookBackground = root ? root->getBackgroundColorValue() : -1;
    const int background = page.getBackgroundColor();
    return {page.getForegroundColor(), background,
            background != -1 && isLightColor(background) != isLightColor(bookBackground)};
}

void BaseReader::restyle() {
    // Exclusive, so it waits until nobody holds the lock of holdTypeSizes. A thread that holds it
    // itself must not call this.
    std::unique_lock lock(typeSizesMutex);
    copyPageStyle();
    // Has to come before the drop caps, which are measured by the font size of the text beside
    // them.
    recomputeFontSizes();
    for (const auto& label : ownedLabels)
        if (label->isDropCap()) fitDropCap(*label);
    isStyled = true;
}

bool BaseReader::isStyledForNow() const {
    // The version counts changes of the shared style only, so a reader with a page style of its
    // own never passes as styled.
    return isStyled && !sourcePageStyle && pageStyleVersion == Settings::getInstance().getPageStyleVersion();
}

// A drop cap is as high as the lines of the text beside it are together.
void BaseReader::fitDropCap(BaseLabel& letter) {
    CSSStyle* style = letter.getComputedStyle();
    const BaseElement* next = getElement(letter.getEndIndex() + 1);
    const CSSStyle* text = next && next->getLabel() ? next->getLabel()->getComputedStyle() : nullptr;
    // A letter that shares its style with the text is left alone, as the changes below would
    // enlarge the text too. So is an empty label, whose end lies before its start.
    if (!style || !text || text == style || letter.getEndIndex() < letter.getStartIndex()) return;
    const float lineHeight = getLineHeight(*text);
    const float leading = lineHeight - text->fontSize;
    // The first line adds its type size and each further one a whole line height: for 3 lines of
    // size 16 and height 24 that is 16 + 2 * 24 = 64.
    const float size = text->fontSize + static_cast<float>(style->dropCapsLines - 1) * lineHeight;
    const float base = static_cast<float>(std::max(text->baseFontSize, 1));
    // In em of the text's base size, so 64 on a base of 16 is written as 4.
    style->fontSizeSpec = {CSSLength::Em, size / base, CSSFontSize::Length};
    style->setBaseFontSize(text->baseFontSize);
    // Keeps the text's leading: with a factor of 1 the example gives 1 + 8 / 64 = 1.125, and 64
    // times that is 72, the three lines of 24.
    style->lineHeight = {CSSLength::Em, 1 + leading / (std::max(style->verticalSpaceFactor, 0.01f) * size)};
    style->textIndent = {};
    style->margin[SideTop] = style->margin[SideBottom] = {};
    style->padding[SideTop] = style->padding[SideBottom] = {};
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

void BaseReader::addText(std::u32string_view text) {
    const size_t first = elements.size();
    // Grown once for the whole text, so the pointer below stays valid while the places are filled.
    elements.resize(first + text.size());
    BaseElement** place = elements.data() + first;
    for (const char32_t character : text)
        *place++ = pool.take(character);
}

FormulaElement* BaseReader::getFormulaElement(int index) {
    constexpr size_t most = 200'000; // more would only take memory
    BaseElement* element = getElement(index);
    if (!element || !element->isText() || formulaElements.size() >= most) return nullptr;
    // Signs mark an element that was exchanged before, and the cast at the end relies on that. Any
    // other character is copied into a FormulaElement that takes its index. The deque never moves
    // its elements when it grows, so the pointers in the list stay good.
    if (!element->getQuotes().hasSigns())
        element = elements[static_cast<size_t>(index)] =
            &formulaElements.emplace_back(static_cast<const TextElement&>(*element));
    return static_cast<FormulaElement*>(element);
}

CSSStyle* BaseReader::addStyle(std::unique_ptr<CSSStyle> style) {
    styles.push_back(std::move(style));
    // The style itself does not move when the vector grows, so labels can keep this pointer.
    return styles.back().get();
}

std::unique_ptr<CSSStyle> BaseReader::makeStyle(const std::string& selector) const {
    auto style = std::make_unique<CSSStyle>();
    if (styleSheet) style->applyDeclarations(styleSheet->getDeclarations(selector), styleSheet.get());
    // After the declarations, as they may set the font size. Without a sheet the style's defaults
    // are computed.
    style->computeFontSize(getPageStyle());
    return style;
}

std::shared_ptr<const CSSStyleSheet> BaseReader::loadStyleSheet(const std::string& path) {
    StyleSheetCache& sheets = BookResources::getInstance().getStyleSheets();
    if (auto sheet = sheets.get(path)) return sheet;
    // The page that all documents share, not one reader's own, because the sheet is cached for
    // every reader.
    PageStyle page = Settings::getInstance().getAppliedPageStyle();
    auto sheet = std::make_shared<CSSStyleSheet>(mediaPageOf(page));
    sheet->loadFile(ZLFile(path));
    return sheets.put(path, std::move(sheet));
}

}
