/*
 * Answers questions about the open EPUB book and about what lies on its laid-out pages. Book-wide
 * calls go to the book that Application holds, and anchor lookups to the shared BookCache. Calls
 * about a page build a short-lived page object from the params, which gives the page, its reader
 * and the transform that fits it to the screen. Rectangles are mapped through that transform
 * before they leave, and label pointers in the interactive blocks and answer covers are cleared.
 * loadEpubContext comes first, as it puts the book in place that the other calls describe.
 */
#include "engine/entry/CEpubInterface.h"

#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/CEpubInterfaceImpl.h"
#include "engine/entry/DocumentText.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/ZLFile.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/model/ALabel.h"
#include "engine/model/ImageElement.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <fstream>

namespace engine {

namespace {

std::shared_ptr<CEpubBook> book() { return Application::getInstance().getEpubBook(); }
std::shared_ptr<BookCache> epubCache() { return Application::getInstance().getBookCache(); }

// The rectangles of a page's records as the screen shows them.
template <class Record>
std::vector<Record> onScreen(std::vector<Record> records, Rect Record::*rect, const CInterfaceImpl& page) {
    // The list came in by value, so it can be mapped in place without touching the page's own
    // records, and a second call doesn't map them twice.
    const TransformMatrix fit = page.getScreenFit();
    for (Record& record : records)
        record.*rect = fit.mapRect(record.*rect);
    return records;
}

// What a gallery says of its picture.
std::string getDescription(const BaseReader& reader, const BaseElement& image) {
    // The description is looked for among the direct children of this div. A paragraph nested
    // deeper isn't found.
    const BaseLabel* box = findOutwards<const BaseLabel>(
        image.getLabel(), [](const BaseLabel& label) { return label.getKind() == TagKind::Div; });
    if (!box) return {};
    // The first paragraph that fits wins. The class is compared by substring, so "imgDescript2"
    // would match as well, and a paragraph that fails holdsText doesn't end the search.
    for (const BaseLabel* child : box->getChildren())
        if (child->getKind() == TagKind::P && child->getClass().find("imgDescript") != std::string::npos &&
            holdsText(*child))
            return utf16ToUtf8(getText(reader, child->getStartIndex(), child->getEndIndex()));
    return {};
}

// Takes the getter as a member pointer, so that both gallery rectangles share one check for a
// missing page, which gives a default Rect.
Rect galleryRect(const CEBookParams& params, const Rect& (BasePage::*get)() const) {
    const CInterfaceImpl page(params);
    return page.getPage() ? page.getScreenFit().mapRect((page.getPage()->*get)()) : Rect{};
}

}

CEpubInterface& CEpubInterface::getInstance() {
    // Built at the first call. The language makes sure that this happens once, even when several
    // threads arrive together.
    static CEpubInterface instance;
    return instance;
}

bool CEpubInterface::loadEpubContext(const CEBookParams& params) {
    Application& application = Application::getInstance();
    // The old book goes before anything is set for the new one. The weighted total is reset with
    // it, since it was counted for that book and would give wrong shares in the next.
    application.closeBook();
    weightedTotal = 0;
    // Set ahead of open(), so that the type is already there while the book is being read.
    book()->bookType = static_cast<int>(params.getBookType());
    const bool isOpen = book()->open(params.getFilePath());
    // This works in one direction: a book that forbids the conversion switches it off, but one
    // that allows it leaves the present setting alone.
    if (!book()->allowsSimToTrad()) application.setBig5EncodingEnabled(false);
    return isOpen;
}

std::vector<std::string> CEpubInterface::getHtmlFileList() { return book()->spine(); }
Outline CEpubInterface::getNavOutlines() { return book()->outline(); }
Rendition CEpubInterface::onlySupportLandscape() { return book()->renditionDefaults(); }
bool CEpubInterface::isTTSSupported() { return book()->allowsTts(); }
bool CEpubInterface::isBig5Supported() { return book()->allowsSimToTrad(); }
std::string CEpubInterface::getBookModVersion() { return book()->bookRevision(); }
std::string CEpubInterface::getReadPlanWeight() { return book()->planWeight(); }
std::u16string CEpubInterface::getBookName(const std::string& path) { return CEpubBook::readTitle(path); }
bool CEpubInterface::isCartoon(const std::string& path) { return CEpubBook::readIsComic(path); }

std::string CEpubInterface::getBookCover() {
    const std::string path = book()->coverImage();
    // The explicit std::string gives the caller bytes of its own, as the file content is a
    // temporary that ends with this statement.
    return path.empty() ? std::string() : std::string(readFileContent(path).bytes());
}

bool CEpubInterface::saveFileToDisk(const std::string& path, const std::string& destination) {
    // Opening truncates the destination before the source has been checked, so its former content
    // may be gone even when the result is false.
    std::ofstream file(destination, std::ios::binary | std::ios::trunc);
    const auto stream = ZLFile(path).inputStream();
    if (!file || !stream || !stream->copyTo(file)) return false;
    // Closing writes out what is still buffered, so a full disk may show only now. That's why
    // fail() is read after it.
    file.close();
    return !file.fail();
}

int CEpubInterface::getPageIndexByAnchor(const CEBookParams& params, const std::string& anchor) {
    return epubCache()->getPageIndexByAnchor(params, anchor);
}

std::vector<ImageRecord> CEpubInterface::getCartoonPageList(const CEBookParams& params) {
    return epubCache()->getCartoonPageList(params);
}

int CEpubInterface::getCartoonPageIndexByAnchor(const CEBookParams& params, const std::string& anchor) {
    return epubCache()->getCartoonPageIndexByAnchor(params, anchor);
}

bool CEpubInterface::clickOnPage(const CEBookParams& params, Point point, CClickResult& result) {
    // The block below ends the page object's life before other documents are asked for. This flag
    // and the result are what outlives it.
    bool isNote = false;
    {
        CEpubInterfaceImpl page(params);
        if (!page.clickOnPage(point, result)) return false;
        isNote = page.hasHitNoteNumber();
        // The tap has already changed the control in this page's reader, so the form values are
        // handed to the cache while that reader is still at hand.
        if (result.type == ClickChoice)
            Application::getInstance().getBookCache()->keepFormValues(params,
                                                                      page.getReader().getFormValues());
    }
    if (result.aType == LinkType::None) return true;
    // A link without a path points into the document that it stands in.
    if (result.href.empty()) result.href = params.getFilePath();
    const bool isInBook = result.aType == LinkType::Anchor || result.aType == LinkType::File;
    // Set before the early return, so that a link leading out of the book doesn't carry a page.
    result.anchorPageIndex = -1;
    if (!isInBook) return true;
    result.href = book()->spineFile(result.href);
    const CEBookParams target(result.href, params.getBookType());
    // The target's reader is fetched just for links that look like note numbers. Other links in
    // the book go straight to the page lookup.
    const auto document = isNote ? epubCache()->getReader(target) : nullptr;
    const std::u16string note = document ? getHiddenNote(*document, result.tagId) : std::u16string();
    // A tap on "[3]" whose target holds a hidden note ends here: the note's text is shown, the
    // link type is cleared so that nobody follows it, and the page stays -1. Without such a note
    // the link becomes a jump to its anchor's page.
    if (!note.empty()) {
        result.type = ClickFootnote;
        result.text = note;
        result.aType = LinkType::None;
        return true;
    }
    result.anchorPageIndex = getPageIndexByAnchor(target, result.tagId);
    return true;
}

Rect CEpubInterface::getGalleryScrollRect(const CEBookParams& params) {
    return galleryRect(params, &BasePage::getGalleryArea);
}

Rect CEpubInterface::getGalleryIndicatorRect(const CEBookParams& params) {
    return galleryRect(params, &BasePage::getIndicatorArea);
}

// A picture takes the first line; any other line is text.
bool CEpubInterface::hasTextInGallery(const CEBookParams& params) {
    const CInterfaceImpl page(params);
    if (!page.getPage()) return false;
    // Line counts of 1, 1 and 2 give true, 1 and 1 give false.
    return std::ranges::any_of(page.getPage()->getSubPages(),
                               [](const auto& picture) { return picture->getLineCount() > 1; });
}

std::vector<GalleryPicture> CEpubInterface::getGalleryPictures(const CEBookParams& params) {
    const CInterfaceImpl page(params);
    if (!page.getPage()) return {};
    std::vector<GalleryPicture> pictures;
    for (const auto& slide : page.getPage()->getSubPages()) {
        const int index = slide->getElementIndex();
        const BaseElement* image = page.getReader().getElement(index);
        // Guards the cast below. Slides without a picture are left out, so positions in the list
        // needn't match those of the sub-pages.
        if (!image || image->getType() != ElementType::Image) continue;
        // Without a line the picture is still listed, with a default Rect as its place.
        const PageLine* line = slide->getLine(slide->findLineByElementIndex(index));
        pictures.push_back({static_cast<const ImageElement*>(image)->getSrc(),
                            getDescription(page.getReader(), *image), line ? line->getPlace(index) : Rect()});
    }
    return onScreen(std::move(pictures), &GalleryPicture::place, page);
}

bool CEpubInterface::getInteractiveBlocks(const CEBookParams& params, std::vector<InteractiveBlock>& blocks) {
    const CInterfaceImpl page(params);
    if (!page.getPage()) return false;
    blocks = onScreen(page.getPage()->getInteractiveBlocks(), &InteractiveBlock::icon, page);
    // The labels belong to the document, which the caller has no hold on once the page object is
    // gone.
    for (InteractiveBlock& block : blocks)
        block.label = nullptr;
    return true;
}

bool CEpubInterface::getVideoInfos(const CEBookParams& params, std::vector<VideoRecord>& videos) {
    const CInterfaceImpl page(params);
    if (page.getPage()) videos = onScreen(page.getPage()->getVideoRecords(), &VideoRecord::rect, page);
    // True says that the page exists, not that it has videos. When it's missing, the caller's list
    // stays as it was.
    return page.getPage();
}

bool CEpubInterface::getGifInfos(const CEBookParams& params, std::vector<AnimatedImageRecord>& pictures) {
    const CInterfaceImpl page(params);
    if (page.getPage())
        pictures = onScreen(page.getPage()->getAnimatedImageRecords(), &AnimatedImageRecord::rect, page);
    return page.getPage();
}

std::vector<AnswerCover> CEpubInterface::getCoverRects(const CEBookParams& params) {
    const CInterfaceImpl page(params);
    if (!page.getPage()) return {};
    std::vector<AnswerCover> covers = page.getPage()->getAnswerCovers(page.getReader().getColours());
    // A cover has several rectangles, so onScreen, which maps one in each record, doesn't serve
    // here.
    const TransformMatrix fit = page.getScreenFit();
    for (AnswerCover& cover : covers) {
        cover.label = nullptr;
        for (Rect& rect : cover.rects)
            rect = fit.mapRect(rect);
    }
    return covers;
}

void CEpubInterface::changeCoverRectState(const CEBookParams& params, int index) {
    const CInterfaceImpl page(params);
    // The state changes in the page's view and nothing is drawn here. A missing page makes the
    // call do nothing.
    if (page.getPage()) page.getPage()->getView().toggleAnswer(index);
}

}
