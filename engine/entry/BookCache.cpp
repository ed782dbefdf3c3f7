/*
 * Opens documents, lays them out into pages and remembers both. openReader hands out a kept reader
 * or lets one thread per key read the document. layOut makes the pages, which stay with the reader
 * for drawing, while storeLayout reduces them to a PageInfo that answers for counts and anchors
 * even after the reader is dropped. Layouts carry the page style version they were made with and
 * are passed over once it differs. cacheMutex guards the stores, paginationMutex admits one layout
 * at a time, and runningMutex lets other threads cancel it. Text files need loadTxtDocument first,
 * which finds their encoding.
 */
#include "engine/entry/BookCache.h"

#include "engine/base/Attempt.h"
#include "engine/base/Cancelling.h"
#include "engine/entry/Application.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/FileContent.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/readers/BookReader.h"
#include "engine/readers/CStringReader.h"
#include "engine/readers/TxtBookReader.h"
#include "engine/readers/TxtBookReaderForChapterList.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <ranges>
#include <vector>

namespace engine {

namespace {

// Documents are kept up to this many, and up to this much text: about 8 megabytes.
constexpr size_t mostReaders = 50, mostElements = 150000, fewestReaders = 4;

// The last element of a line, and its page. In their order they tell the page of any element: what is on
// none, as hidden notes are, belongs to what follows.
using LineEnds = std::vector<std::pair<int, int>>;

// Slides are entered under the index of the page that holds their gallery, so an element on any
// slide leads to that page.
void addLineEnds(const BasePage& page, int index, LineEnds& ends) {
    for (const auto& line : page.getLines())
        ends.emplace_back(line->getEndElementIndex(), index);
    for (const auto& slide : page.getSubPages())
        addLineEnds(*slide, index, ends);
}

LineEnds findLineEnds(const PageList& pages) {
    const int count = static_cast<int>(pages.size());
    LineEnds ends;
    for (int i = 0; i < count; ++i)
        addLineEnds(*pages[static_cast<size_t>(i)], i, ends);
    // A sentinel behind all lines: elements after the last line count to the last page, and pageOf
    // finds an entry for them too.
    ends.emplace_back(std::numeric_limits<int>::max(), count - 1);
    std::ranges::sort(ends);
    return ends;
}

// Finds the first line that ends at or behind the element. With the ends (4, 0), (9, 1) and the
// sentinel, element 4 is on page 0 and element 5 on page 1.
int pageOf(const LineEnds& ends, int element) {
    return std::ranges::lower_bound(ends, std::pair(element, 0))->second;
}

// Collects the elements between two lines of a page that stand on neither, both ends included.
// Lines of 3 to 5 and 8 to 9 give the gap (6, 7). What lies before the first line or behind the
// last is no gap.
PageGaps findGaps(const BasePage& page) {
    PageGaps gaps;
    int next = -1;
    for (const auto& line : page.getLines()) {
        if (next >= 0 && line->getStartElementIndex() > next)
            gaps.emplace_back(next, line->getStartElementIndex() - 1);
        next = line->getEndElementIndex() + 1;
    }
    return gaps;
}

// Walks the label tree, parents before children. An anchor belongs to the page where its label
// starts, however far the label reaches.
void collectAnchors(const BaseLabel& label, const LineEnds& ends, PageInfo& info) {
    if (!label.getId().empty()) info.addAnchor(&label, pageOf(ends, label.getStartIndex()));
    for (const BaseLabel* child : label.getChildren())
        collectAnchors(*child, ends, info);
}

// In which part of its first element a page begins, and in which part of its last one the next page does.
PicturePart findPictures(const PageList& pages, size_t index) {
    // A page without lines, or one past the end, counts as starting at 0, which means with a whole
    // element.
    const auto start = [&](size_t page) {
        const bool hasLines = page < pages.size() && !pages[page]->getLines().empty();
        return hasLines ? pages[page]->getLines().front()->getPicturePart().above : 0;
    };
    const float next = start(index + 1);
    // When the next page starts at 0.4 of a picture, this page ends there at 0.4. A next start of
    // 0 means that nothing is carried over, so the last element is shown to its end, 1.
    return {start(index), next > 0 ? next : 1};
}

std::shared_ptr<const PageInfo> makePageInfo(const DocumentLayout& layout) {
    const BaseReader& reader = layout.getDocument();
    auto info = std::make_shared<PageInfo>();
    int last = -1;
    const PageList& pages = layout.getPages();
    for (size_t i = 0; i < pages.size(); ++i) {
        const auto& page = pages[i];
        ElementRange elements = page->getElementRange();
        // Such a page gets an empty range, its first one above its last: behind a page that ends
        // with 9 it is 10 to 9. So last stays 9, and the numbering goes on undisturbed.
        if (elements.first < 0) elements = {last + 1, last}; // it takes no place in their order
        last = elements.last;
        info->addPageRange({elements.first, last, findGaps(*page), findPictures(pages, i)});
    }
    const LineEnds ends = findLineEnds(pages);
    collectAnchors(*reader.getRootLabel(), ends, *info);
    // These have no label in the tree, so the one element serves as both start and end.
    for (const auto& [id, element] : reader.getLooseAnchors())
        info->addAnchor({id, element, element}, pageOf(ends, element));
    return info;
}

DocumentLayout::Purpose purposeOf(int layoutFlag) {
    return layoutFlag ? DocumentLayout::Purpose::Counting : DocumentLayout::Purpose::Drawing;
}

// An archive or a picture, for one, whatever the file is called.
bool isBinary(std::string_view bytes) {
    // Both signs are needed, as a zero byte alone also occurs in text in UTF-16.
    return detectFileKind(bytes) != FileKind::Text && bytes.find('\0') != std::string_view::npos;
}

// A cancelled layout is not finished, so its partial pages are not taken for the document's, even
// if the style is still the same.
bool isCurrent(const DocumentLayout& layout) {
    return layout.isFinished() &&
           layout.getPageStyleVersion() == Settings::getInstance().getPageStyleVersion();
}

}

std::shared_ptr<BaseReader> BookCache::openReader(const CEBookParams& params, int& result) {
    // A page style of the caller's own may end before the document does.
    if (params.isNoCache() || params.getPageStyle()) return makeReader(params, result);
    const std::string key = params.getCacheKey();
    std::shared_ptr<BaseReader> reader = findReader(key);
    result = reader ? Opened : OpenFailed;
    // When the wait is broken off, attempt gives false, and the caller gets null with the
    // OpenFailed set above.
    if (reader || !attempt(key, [&] { waitToRead(key); })) return reader;
    // The deleter of a shared_ptr runs for a null pointer too, so the key is given back on every
    // way out, exceptions included. It is set up only after the wait has succeeded; otherwise a
    // cancelled waiter would take away the turn of the thread that is reading.
    const std::shared_ptr<void> turn(nullptr, [&](void*) {
        std::lock_guard lock(cacheMutex);
        beingRead.erase(key);
        hasRead.notify_all();
    });
    // Looks again, since the thread waited for may have kept the document meanwhile. This also
    // keeps a key from entering the list twice.
    reader = findReader(key);
    if (reader)
        result = Opened;
    else if ((reader = makeReader(params, result)))
        keepReader(key, reader);
    return reader;
}

// The page in sight and the count of all pages want the same document at the same time. A long one fills the
// memory when each reads it.
void BookCache::waitToRead(const std::string& key) {
    constexpr std::chrono::milliseconds rhythm(20);
    std::unique_lock lock(cacheMutex);
    while (beingRead.contains(key)) {
        Cancelling::check();
        // Cancelling doesn't notify hasRead, so the wait ends every 20 ms at the latest to check
        // for it.
        hasRead.wait_for(lock, rhythm);
    }
    // Still under the lock that saw the key absent, so two waiters can't both take the turn.
    beingRead.insert(key);
}

// For those who ask again when their layout was cancelled. Whoever sums up a book would miss the chapter.
std::shared_ptr<BaseReader> BookCache::openToLayOut(const CEBookParams& params, int& result) {
    // Has to live as long as the read does: it ties the read to the counter that cancelLayout and
    // close raise. getReader goes to openReader without it.
    const Cancelling cancelling(cancellations);
    return openReader(params, result);
}

std::unique_ptr<BaseReader> BookCache::makeReader(const CEBookParams& params, int& result) {
    std::unique_ptr<BaseReader> reader;
    // If reading breaks off, reader was not assigned and stays null, and OpenFailed replaces
    // whatever result held by then.
    if (!attempt(params.getFilePath(), [&] { reader = readDocument(params, result); })) result = OpenFailed;
    return reader;
}

std::unique_ptr<BaseReader> BookCache::readDocument(const CEBookParams& params, int& result) {
    // Takes the applied style, not the one the program may be changing just now.
    const std::string styleSheet = Application::getInstance().getAppliedPageStyle().getCSSFilePath();
    std::unique_ptr<BaseReader> reader;
    switch (params.getBookType()) {
    case BookType::Epub: {
        reader = std::make_unique<BookReader>(styleSheet);
        const Rendition rendition =
            Application::getInstance().getEpubBook()->spineRendition(params.getFilePath());
        reader->setRendition(int(rendition.layout), int(rendition.orientation));
        reader->setPageStyle(params.getPageStyle());
        // A filled buffer takes the place of the file's content; the path is still passed along
        // with it.
        result = params.getBuffer().empty() ? reader->openFile(params.getFilePath())
                                            : reader->openBuffer(params.getBuffer(), params.getFilePath());
        // Brings back the answers kept under this key when the document was dropped and is read
        // again. findFormValues locks cacheMutex, so this must not run with it held.
        reader->restoreFormValues(findFormValues(params.getCacheKey()));
        break;
    }
    case BookType::Txt:
        reader = std::make_unique<TxtBookReader>(styleSheet, txtEncoding);
        result = reader->openByteRange(params.getFilePath(), uint32_t(params.getStartByte()),
                                       uint32_t(params.getEndByte()));
        break;
    case BookType::Text:
        reader = std::make_unique<CStringReader>(styleSheet);
        reader->setPageStyle(params.getPageStyle());
        result = reader->openText(params.getHtmlString());
        break;
    default:
        result = OpenUnsupported;
    }
    // A reader that didn't open is dropped here, so callers get a reader only together with
    // Opened.
    return result == Opened ? std::move(reader) : nullptr;
}

std::shared_ptr<BaseReader> BookCache::findReader(const std::string& key) {
    std::lock_guard lock(cacheMutex);
    auto found = std::ranges::find(readers, key, &CachedReader::key);
    if (found == readers.end()) return nullptr;
    // Moves the entry to the front, which marks it as used last. Splicing leaves the iterator
    // valid, so it can still be read below.
    readers.splice(readers.begin(), readers, found);
    return found->reader;
}

void BookCache::keepFormValues(const CEBookParams& params, std::vector<FormValue> values) {
    std::lock_guard lock(cacheMutex);
    formValues.insert_or_assign(params.getCacheKey(), std::move(values));
}

std::vector<FormValue> BookCache::findFormValues(const std::string& key) {
    std::lock_guard lock(cacheMutex);
    auto found = formValues.find(key);
    return found == formValues.end() ? std::vector<FormValue>() : found->second;
}

void BookCache::keepReader(const std::string& key, const std::shared_ptr<BaseReader>& reader) {
    std::list<CachedReader> dropped; // end behind the lock
    std::lock_guard lock(cacheMutex);
    readers.push_front({key, reader});
    cachedElements += reader->getElements().size();
    // Drops from the back while a limit is exceeded, but leaves at least four documents however
    // long they are. Of five with 40000 elements each, 200000 in all, one goes; the other four
    // stay, though 160000 is still above the limit.
    while (readers.size() > fewestReaders &&
           (readers.size() > mostReaders || cachedElements > mostElements)) {
        auto oldest = std::prev(readers.end());
        // The document in sight is passed over for the one before it. There is one, as the loop
        // runs only with more than four entries.
        if (oldest->key == currentKey) --oldest;
        // Takes off what was added when the reader was kept, so the sum holds only as long as a
        // kept reader's number of elements stays the same.
        cachedElements -= oldest->reader->getElements().size();
        dropped.splice(dropped.begin(), readers, oldest);
    }
}

std::shared_ptr<BaseReader> BookCache::getReader(const CEBookParams& params) {
    int result = OpenFailed;
    return openReader(params, result);
}

bool BookCache::hasReaders() {
    std::lock_guard lock(cacheMutex);
    return !readers.empty();
}

void BookCache::setCurrentKey(const std::string& key) {
    std::lock_guard lock(cacheMutex);
    currentKey = key;
}

LaidOutReader BookCache::getLaidOutReader(const CEBookParams& params) {
    int result = OpenFailed;
    std::shared_ptr<BaseReader> reader = openToLayOut(params, result);
    if (!reader) return {};
    while (true) {
        LayoutPtr layout = findPages(*reader);
        if (!layout) {
            // Held just for this block, so it is free again before the type sizes are taken. The
            // second look finds pages that another thread made during the wait.
            std::lock_guard pagination(paginationMutex);
            layout = findPages(*reader);
            if (!layout) layout = layOut(params, *reader, DocumentLayout::Purpose::Drawing);
        }
        auto typeSizes = reader->holdTypeSizes();
        // The style may have changed between finding the pages and holding the type sizes, so the
        // versions are compared only now. If they differ, the hold ends with this round and the
        // next one lays out anew. A missing layout is no reason to repeat: the reader is then
        // returned without pages.
        const bool isOutdated = layout && layout->getPageStyleVersion() != reader->getPageStyleVersion();
        if (!isOutdated) return {std::move(reader), std::move(layout), std::move(typeSizes)};
    }
}

int BookCache::getPageCount(const CEBookParams& params, int layoutFlag) {
    // A stored layout answers without opening the document.
    if (auto layout = getLayout(params)) return layout->getPageCount();
    int result = OpenFailed;
    std::shared_ptr<BaseReader> reader = openToLayOut(params, result);
    if (!reader) return result;
    std::lock_guard pagination(paginationMutex);
    // While this thread waited for the lock, another may have laid out the same document.
    if (auto layout = getLayout(params)) return layout->getPageCount();
    LayoutPtr layout = findPages(*reader);
    if (!layout) layout = layOut(params, *reader, purposeOf(layoutFlag));
    // The book was closed, so there is nothing to count.
    if (!layout) return 0;
    return layout->hasFailed() ? LayoutFailed : layout->getPageCount();
}

// With the pagination's lock held. Goes on until the page style stays the same. Null when the book is closed.
BookCache::LayoutPtr BookCache::layOut(const CEBookParams& params, BaseReader& reader,
                                       DocumentLayout::Purpose purpose) {
    const Settings& settings = Settings::getInstance();
    std::shared_ptr<DocumentLayout> layout;
    do {
        // Checked in each round, since a change of style during the last run is what brings the
        // loop back here.
        if (!reader.isStyledForNow()) reader.restyle();
        layout = std::make_shared<DocumentLayout>(reader, purpose);
        if (!startLayout(*layout)) return nullptr;
        layout->run();
        // The pointer is cleared under the lock before the layout can be replaced or freed, so
        // cancelLayout can't reach one that is gone. The lock ends with the loop's body.
        std::lock_guard lock(runningMutex);
        runningLayout = nullptr;
    } while (layout->getPageStyleVersion() != settings.getPageStyleVersion());
    // A cancelled layout is returned unfinished but not remembered. Neither is one with a page
    // style of the caller's own, which would give others the wrong pages.
    if (!layout->isFinished() || params.isNoCache() || params.getPageStyle()) return layout;
    // What fails would fail again.
    if (layout->isForDrawing() || layout->hasFailed()) keepPages(reader, layout);
    // Done for counting too, whose pages are not kept unless they failed. If storing breaks off,
    // the caller still gets the layout.
    attempt(params.getFilePath(), [&] { storeLayout(params, *layout); });
    return layout;
}

// Null unless they are fit for drawing, and for the page style of now.
BookCache::LayoutPtr BookCache::findPages(const BaseReader& reader) {
    std::lock_guard lock(cacheMutex);
    // Compares the reader itself, not its key: the caller's reader may have been dropped and the
    // document read anew, and pages belong to the reader they were made from.
    const auto found = std::ranges::find_if(
        readers, [&](const CachedReader& cached) { return cached.reader.get() == &reader; });
    const bool hasPages = found != readers.end() && found->layout && isCurrent(*found->layout);
    return hasPages ? found->layout : nullptr;
}

void BookCache::keepPages(const BaseReader& reader, LayoutPtr layout) {
    std::lock_guard lock(cacheMutex);
    for (CachedReader& cached : readers)
        if (cached.reader.get() == &reader) cached.layout.swap(layout); // the one before ends behind the lock
}

bool BookCache::startLayout(DocumentLayout& layout) {
    std::lock_guard lock(runningMutex);
    // Checked under the same lock that registers the layout, so close either finds it to cancel or
    // keeps it from starting.
    if (closed) return false;
    runningLayout = &layout;
    return true;
}

void BookCache::cancelLayout() {
    // The counter ends reads that are under way; the layout itself is cancelled below.
    ++cancellations;
    std::lock_guard lock(runningMutex);
    if (runningLayout) runningLayout->cancel();
}

void BookCache::close() {
    ++cancellations;
    std::lock_guard lock(runningMutex);
    // Stays set for good; the next book gets a cache of its own.
    closed = true;
    if (runningLayout) runningLayout->cancel();
}

void BookCache::forgetLayouts() {
    // Cancels before the stored layouts go. The readers stay, and pages still attached to them are
    // sorted out by isCurrent through their version.
    cancelLayout();
    std::lock_guard lock(cacheMutex);
    layouts.clear();
}

void BookCache::storeLayout(const CEBookParams& params, const DocumentLayout& pages) {
    if (pages.getPages().empty()) return;
    // Made before the lock is taken, as walking all pages and labels would hold up the other
    // threads.
    StoredLayout layout{pages.getPageStyleVersion(), makePageInfo(pages)};
    std::lock_guard lock(cacheMutex);
    layouts.insert_or_assign(params.getCacheKey(), std::move(layout));
}

std::shared_ptr<const PageInfo> BookCache::getLayout(const CEBookParams& params) {
    std::lock_guard lock(cacheMutex);
    auto found = layouts.find(params.getCacheKey());
    // The version is compared because a layout begun with an earlier style may be stored after
    // forgetLayouts has cleared the map.
    bool isCurrent = found != layouts.end() &&
                     found->second.pageStyleVersion == Application::getInstance().getPageStyleVersion();
    return isCurrent ? found->second.info : nullptr;
}

int BookCache::getWeight(const CEBookParams& params, float imageFactor) {
    const std::pair key(params.getCacheKey(), imageFactor);
    {
        std::lock_guard lock(cacheMutex);
        if (auto found = weights.find(key); found != weights.end()) return found->second;
    }
    // Runs without the lock, since reading locks cacheMutex itself. Two threads may count the same
    // document at once; emplace then keeps the first result and both return it.
    auto reader = getReader(params);
    // Not remembered, so a later call tries to open the document again.
    if (!reader) return 0;
    const int weight = reader->getWeightedCount(imageFactor);
    std::lock_guard lock(cacheMutex);
    return weights.emplace(key, weight).first->second;
}

// Only looks: it opens nothing, lays out nothing and leaves the order of use as it is.
bool BookCache::isPageLayoutReady(const CEBookParams& params) {
    std::lock_guard lock(cacheMutex);
    auto found = std::ranges::find(readers, params.getCacheKey(), &CachedReader::key);
    return found != readers.end() && found->layout && isCurrent(*found->layout);
}

std::optional<PageAnchor> BookCache::findAnchor(const CEBookParams& params, const std::string& name) {
    if (name.empty()) return std::nullopt;
    auto layout = getLayout(params);
    if (!layout) {
        // Called for its side effect: layOut stores the PageInfo that is fetched next. For
        // uncached documents and those with their own page style nothing is stored, and the anchor
        // is not found.
        getLaidOutReader(params);
        layout = getLayout(params);
    }
    if (!layout) return std::nullopt;
    auto found = std::ranges::find(layout->getAnchors(), name, &PageAnchor::getName);
    if (found == layout->getAnchors().end()) return std::nullopt;
    return *found;
}

int BookCache::getPageIndexByAnchor(const CEBookParams& params, const std::string& anchor) {
    auto found = findAnchor(params, anchor);
    return found ? found->getPageIndex() : -1;
}

// The page of a comic is a picture: the first one of the anchor, else the one right behind it.
int BookCache::getCartoonPageIndexByAnchor(const CEBookParams& params, const std::string& anchor) {
    auto found = findAnchor(params, anchor);
    auto reader = found ? getReader(params) : nullptr;
    if (!reader) return -1;
    // For an anchor over the elements 12 to 14 this tries 12 to 15.
    for (int i = found->getStartElementIndex(); i <= found->getEndElementIndex() + 1; ++i) {
        const BaseElement* element = reader->getElement(i);
        if (!element || element->getType() != ElementType::Image) continue;
        const auto pictures = getCartoonPageList(params);
        const auto& source = static_cast<const ImageElement*>(element)->getSrc();
        // Pictures are matched by source, so one that occurs several times gives its first place
        // in the list.
        auto picture = std::ranges::find(pictures, source, &ImageRecord::source);
        return picture == pictures.end() ? -1 : int(picture - pictures.begin());
    }
    return -1;
}

std::vector<ImageRecord> BookCache::getCartoonPageList(const CEBookParams& params) {
    auto reader = getReader(params);
    return reader ? reader->getImageList() : std::vector<ImageRecord>();
}

int BookCache::loadTxtDocument(const CEBookParams& params) {
    const FileContent file = readFileContent(params.getFilePath());
    // The outcome is kept for readDocument and getTxtOutlines, which don't detect the encoding
    // themselves. When the file's content can't be had, the decision is left to
    // detectFileEncoding.
    txtEncoding =
        file && isBinary(file.bytes()) ? TextEncoding::Unreadable : detectFileEncoding(params.getFilePath());
    return txtEncoding == TextEncoding::Unreadable ? -1 : 0;
}

int BookCache::getTxtOutlines(const CEBookParams& params, std::vector<CChapter>& chapters) {
    TxtBookReaderForChapterList list(txtEncoding);
    int result = list.openFile(params.getFilePath());
    if (result != Opened) return result;
    // Appends to what the caller's list already holds. On failure the list is left untouched.
    std::ranges::move(list.getChapters(), std::back_inserter(chapters));
    return Opened;
}

}
