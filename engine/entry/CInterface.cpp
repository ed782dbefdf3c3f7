/*
 * Carries out the calls that aren't tied to EPUB: setting up and closing, drawing, page numbers,
 * selection, text and search. Calls about a whole document ask the BookCache for its layout or
 * reader by the params, while calls about points and selections build a CInterfaceImpl for one
 * page and let it go at the end. Settings such as fonts, colours and hyphenation pass through
 * Application. A document or page that can't be had is mostly answered with false, -1 or a result
 * code, so callers must check that before they use the output arguments.
 */
#include "engine/entry/CInterface.h"

#include "engine/book/IResourceReader.h"
#include "engine/css/CSSStyle.h"
#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/CInterfaceImpl.h"
#include "engine/entry/DocumentText.h"
#include "engine/files/FileContent.h"
#include "engine/text/ChineseForms.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

namespace {

Application& application() { return Application::getInstance(); }
// Asked for anew at each use, so no pointer to a cache is kept between calls. The shared_ptr holds
// it for the length of the statement.
std::shared_ptr<BookCache> cache() { return application().getBookCache(); }

// Some pages are nothing but a place for what a script will draw.
bool waitsForScripts(const DocumentLayout& layout) {
    const BaseReader& document = layout.getDocument();
    // A document of several pages already has content to show. After this test, page 0 is the only
    // one that can exist.
    if (!document.hasScripts() || layout.getPageCount() > 1) return false;
    const BasePage* page = layout.getPage(0);
    const auto hasPicture = [](const BoxRecord& box) {
        // A box may come without a label, and a label without a computed style. Neither counts as
        // a picture.
        const CSSStyle* style = box.label ? box.label->getComputedStyle() : nullptr;
        return style && !style->backgroundImage.empty();
    };
    // A document with scripts but no page is waiting too. A blank page that has a background
    // picture in one of its boxes isn't, since there is something to see.
    return !page || (page->isBlank(document) && std::ranges::none_of(page->getBoxRecords(), hasPicture));
}

bool isPageOfText(const std::string& path) {
    // "Text/Page.XHTML" gives "xhtml". Without a dot, npos + 1 wraps to 0 and the whole path is
    // compared.
    const std::string extension = toLowerCase(path.substr(path.rfind('.') + 1));
    constexpr std::string_view extensions[] = {"xhtml", "html", "htm", "shtml", "phtml"};
    return std::ranges::find(extensions, extension) != std::end(extensions);
}

}

bool CInterface::initContext(IResourceReader* reader) {
    if (cache()->hasReaders()) resetLayout();
    // A null reader leaves the present one in place. destroyContext is what removes it.
    if (reader) application().setResourceReader(reader);
    return true;
}

void CInterface::destroyContext() {
    // The book is closed while the resource reader is still set, and the reader is let go after
    // that.
    application().closeBook();
    application().setResourceReader(nullptr);
}

bool CInterface::setHyphenResourcePath(const std::string& folder) {
    return application().loadHyphenation(folder);
}

void CInterface::resetLayout() { application().resetLayout(); }

void CInterface::cancelLayout() { cache()->cancelLayout(); }

void CInterface::resetColors(int background, int foreground) {
    application().resetColors(background, foreground);
}

bool CInterface::readResourceData(const std::string& path, std::string& data, bool throughResourceReader) {
    data.clear();
    // Without a resource reader the file is read directly, even if the caller asked to go through
    // one.
    IResourceReader* reader = throughResourceReader ? application().getResourceReader() : nullptr;
    // The resource reader's answer is final, with no second try on the file itself. Pages of text
    // are refused on this path.
    if (reader) return !isPageOfText(path) && reader->readFile(path, data);
    const FileContent content = readFileContent(path);
    if (content) data = content.bytes();
    // An empty file gives the same false as a missing one.
    return !data.empty();
}

int CInterface::getPageCount(const CEBookParams& params, int layoutFlag) {
    return cache()->getPageCount(params, layoutFlag);
}

bool CInterface::isPageLayoutReady(const CEBookParams& params) { return cache()->isPageLayoutReady(params); }

bool CInterface::getLayoutInfo(const CEBookParams& params, PageInfo& info) {
    auto layout = cache()->getLayout(params);
    // Without a layout, info keeps what the caller had in it.
    if (layout) info.copyFrom(*layout);
    return layout != nullptr;
}

int CInterface::getPageIndexByElementIndex(const CEBookParams& params, int elementIndex, float shareAbove) {
    auto layout = cache()->getLayout(params);
    return layout ? layout->findPage(elementIndex, shareAbove) : -1;
}

int CInterface::drawPage(const CEBookParams& params, BitmapTarget& bitmap, int& pageType, int animationTime) {
    // The document is made the current one before its layout is asked for.
    cache()->setCurrentKey(params.getCacheKey());
    const LaidOutReader reader = cache()->getLaidOutReader(params);
    if (!reader) return NoSuchDocument;
    // Tested ahead of the page, so that a failed layout isn't mistaken for a wrong page index.
    if (reader.getLayout() && reader.getLayout()->hasFailed()) return PageFailed;
    const BasePage* page = reader.getPage(params.getPageIndex());
    // A missing page has two meanings. In a document of five pages, index 9 gives NoSuchPage,
    // while a scripted document without pages gives PageNeedsScripts.
    if (!page)
        return reader.getLayout() && waitsForScripts(*reader.getLayout()) ? PageNeedsScripts : NoSuchPage;
    RenderTarget target;
    target.bitmap = &bitmap;
    // The clip covers the whole bitmap, so the page may draw anywhere in it.
    target.clip = {0, 0, static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
    const int result = application().getBookRender()->drawPage(
        reader.getLayout(), target, {params.getPageIndex(), params.getGalleryImageIndex(), animationTime});
    // The early returns above leave pageType unset, so it has a meaning only when the page was
    // found.
    pageType = page->getPageType();
    // A blank page can be drawn without error and still need its scripts. Any other result of the
    // drawing is passed on as it is.
    return result == PageDrawn && waitsForScripts(*reader.getLayout()) ? PageNeedsScripts : result;
}

bool CInterface::registerFont(const std::string& name, const std::string& path, FontSlot slot) {
    // The renderer reports success as 0, which becomes true here. An empty path is turned down
    // without asking it.
    return !path.empty() && application().getBookRender()->registerFont(name, path, slot, false) == 0;
}

bool CInterface::setCurrentFont(const std::string& name, const std::string& path, FontSlot slot) {
    return !path.empty() && application().getBookRender()->replaceFont(name, path, slot) == 0;
}

void CInterface::setBig5EncodingEnabled(bool enabled) { application().setBig5EncodingEnabled(enabled); }

std::u16string CInterface::convertChineseString(std::u16string text, int direction) {
    // Works unit by unit, so the length and all positions in the text stay the same. Direction 0
    // gives traditional forms, any other value simplified ones.
    for (char16_t& unit : text)
        unit = static_cast<char16_t>(direction == 0 ? convertCharToTraditional(unit)
                                                    : convertCharToSimplified(unit));
    return text;
}

bool CInterface::getSelectedRects(const CEBookParams& params, Point first, Point second,
                                  std::vector<Rect>& rects) {
    const CInterfaceImpl page(params);
    int start = -1, end = -1;
    // The order counts: findElements fills start and end, and the rectangles are asked for only
    // when it succeeds.
    return page.findElements(first, second, start, end) && page.getSelectionRects(start, end, rects);
}

bool CInterface::getSelectedRectsAtPoint(const CEBookParams& params, Point point, PageRange& range,
                                         std::vector<Rect>& rects) {
    const CInterfaceImpl page(params);
    return page.findWord(point, range) &&
           page.getSelectionRects(range.getStartElementIndex(), range.getEndElementIndex(), rects);
}

bool CInterface::getSelectedRectsByIndex(const CEBookParams& params, int first, int last,
                                         std::vector<Rect>& rects) {
    return CInterfaceImpl(params).getSelectionRects(first, last, rects);
}

bool CInterface::getSelectedElementLocation(const CEBookParams& params, Point first, Point second, int& start,
                                            int& end) {
    return CInterfaceImpl(params).findElements(first, second, start, end);
}

int CInterface::getElementIndexByPoint(const CEBookParams& params, Point point) {
    return CInterfaceImpl(params).findElement(point, Aim::Element);
}

bool CInterface::getPageStartEndIndex(const CEBookParams& params, int& start, int& end) {
    // Preset so that a failed lookup hands -1 for both ends to the caller.
    PageRange range(-1, -1);
    const bool isFound = getPageRange(params, range);
    start = range.getStartElementIndex();
    end = range.getEndElementIndex();
    return isFound;
}

bool CInterface::getPageRange(const CEBookParams& params, PageRange& range) {
    auto layout = cache()->getLayout(params);
    if (!layout) {
        // Called for its effect, and its result is dropped: the document gets laid out if need be,
        // then the layout is asked for again.
        cache()->getLaidOutReader(params);
        layout = cache()->getLayout(params);
    }
    const int index = params.getPageIndex();
    // Checked before the cast below, which would turn -1 into a huge index.
    if (!layout || index < 0 || index >= layout->getPageCount()) return false;
    range = layout->getPageRanges()[static_cast<size_t>(index)];
    return true;
}

bool CInterface::getContentByRange(const CEBookParams& params, int first, int last, std::u16string& text) {
    // getSelectedContent appends, so this variant empties the text first.
    text.clear();
    return getSelectedContent(params, first, last, text);
}

bool CInterface::getSelectedContent(const CEBookParams& params, int first, int last, std::u16string& text) {
    // Appending lets a caller gather several ranges in one string. Without a reader the text stays
    // as it is, and the result is true all the same.
    if (auto reader = cache()->getReader(params)) text += getText(*reader, first, last);
    return true;
}

int CInterface::searchText(const CEBookParams& params, const SearchRequest& request,
                           const SearchCallback& report) {
    auto reader = cache()->getReader(params);
    // -1 stands for a document that can't be read. Otherwise the reader's own result is passed on.
    return reader ? reader->searchText(request, report) : -1;
}

bool CInterface::getParagraph(const CEBookParams& params, int elementIndex, bool isFirst, bool searchForward,
                              int maximumLength, std::u16string& text, PageRange& range) {
    auto layout = cache()->getLayout(params);
    // -1 covers both a missing layout and an element that is on no page. In either case no reader
    // is asked for.
    const int page = layout ? layout->findPage(elementIndex) : -1;
    auto reader = page == -1 ? nullptr : cache()->getReader(params);
    if (!reader) return false;
    ParagraphRequest request{elementIndex, searchForward, maximumLength};
    request.startsEarlier = isFirst;
    request.pageStart = layout->getPageRanges()[static_cast<size_t>(page)].getStartElementIndex();
    // Lets the paragraph begin on the page before, but no earlier. With pages starting at 0, 120
    // and 250, element 260 gives a page start of 250 and a lower bound of 120. The first page has
    // none before it and sets no bound here.
    if (isFirst && page > 0)
        request.lowerBound = layout->getPageRanges()[static_cast<size_t>(page) - 1].getStartElementIndex();
    if (!findParagraphRange(*reader, request, range)) return false;
    // Appended to what the caller already has. When no paragraph is found, the text isn't touched.
    text += getText(*reader, range.getStartElementIndex(), range.getEndElementIndex());
    return true;
}

}
