/*
 * Lends the process's one engine to any number of kernels, though it holds the book of only one at
 * a time, the openKernel. Methods that ask the engine call useEngine, which takes the lock shared
 * and first brings back this kernel's book or a changed style if needed. Opening, closing and
 * pushing a style need the lock alone. Those who can't wait for a running layout cancel it and
 * raise interruptions, by which imageOfPageNumber knows that its page has to be drawn again.
 */
#include "app/Services/OpenBooks/Kernel/ZQEngineKernel.h"

#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/Kernel/FailedPage.h"
#include "app/Services/OpenBooks/Kernel/FontNameWithFile.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/OpenBooks/Kernel/UIColorExt.h"
#include "engine/canvas/PixelMemory.h"
#include "engine/css/PageStyle.h"
#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"
#include "engine/entry/CTxtInterface.h"
#include "platform/core/Log.h"

namespace {

using namespace std::chrono_literals;

// Shared by those who ask the engine; whoever opens a book or changes the page style has it alone.
std::shared_timed_mutex engineMutex;
const ZQEngineKernel* openKernel = nullptr; // whose book the engine has; guarded by engineMutex

std::atomic<int> interruptions = 0; // layouts given up for the above

// Held by whoever waits for the engine alone: those who come later let them go first. Without it there is
// always somebody who counts pages, and a thread may wait for seconds.
std::mutex gate;

void giveUpLayout() {
    // Raised before the layout is cancelled, so whoever sees a drawing fail because of it also
    // finds the number changed.
    ++interruptions;
    engine::CTxtInterface::getInstance().cancelLayout();
}

// Doesn't wait for a layout that runs.
std::unique_lock<std::shared_timed_mutex> takeEngineAlone() {
    // While the gate is held, newcomers stop in useEngine before they touch engineMutex, and only
    // those already past it have to finish. One of them may still begin a layout after a cancel,
    // so it is cancelled again every 5 ms until the lock is free. The gate opens on return; the
    // engine's lock goes to the caller.
    const std::lock_guard first(gate);
    std::unique_lock lock(engineMutex, std::defer_lock);
    while (!lock.try_lock_for(5ms))
        giveUpLayout();
    return lock;
}

// Valid colours lie between 0 and 0xffffff, so -1 can stand for none.
int hexRGB(const QColor& color) { return color.isValid() ? int(UIColor::hexRGBValue(color)) : -1; }

void registerFonts(const QStringList& files, engine::FontSlot slot) {
    for (const QString& file : files) {
        const QString name = fontNameWithFile(file);
        if (name.isEmpty()) continue;
        engine::CTxtInterface::getInstance().registerFont(name.toStdString(), file.toStdString(), slot);
    }
}

}

ZQEngineKernel::~ZQEngineKernel() {
    {
        // A shared lock is enough to see that the engine has another's book, and then nothing has
        // to be destroyed. It can't be turned into an exclusive one, so it is let go and the
        // question asked again below: another kernel may have taken the engine in between.
        std::shared_lock lock(engineMutex);
        if (openKernel != this) return;
    }
    // Nobody uses this book any more; a layout that runs by now is another one's, and goes on.
    std::lock_guard lock(engineMutex);
    if (openKernel != this) return;
    engine::CTxtInterface::getInstance().destroyContext();
    openKernel = nullptr;
}

bool ZQEngineKernel::loadDocumentWithFilePath(const QString& path) {
    {
        // This lock must be gone before takeEngineAlone, or the thread would wait for itself.
        std::shared_lock lock(engineMutex);
        if (isOpen && path == documentPath()) return true;
    }
    // From here on the old book is given up: counts end before the path, style and layout they
    // work with change. Path and style are set before the engine is taken, because takeEngine
    // reads both.
    endCounts();
    setDocumentPath(path);
    setPageStyle(defaultPageStyle());
    setTotalPageNumber(0);
    setLayoutCache({});
    bool opened;
    {
        const auto lock = takeEngineAlone();
        takeEngine();
        // Copied while the lock is held, as another thread may change isOpen as soon as it is
        // released.
        opened = isOpen;
    }
    forgetStructure();
    return opened;
}

void ZQEngineKernel::unloadDocument() {
    endCounts();
    {
        const auto lock = takeEngineAlone();
        // Cleared even if the engine has another kernel's book by now; otherwise the next
        // useEngine would open this one again. The context is destroyed only if it is this
        // kernel's.
        isOpen = false;
        if (openKernel == this) {
            engineFace().destroyContext();
            openKernel = nullptr;
        }
    }
    setDocumentPath({});
    setLayoutCache({});
    forgetStructure();
}

void ZQEngineKernel::cancel() {
    endCounts();
    // With the lock held, openKernel can't change between the question and the cancel, so no other
    // kernel's layout is hit. Shared is enough, and the layout to be cancelled holds it shared as
    // well.
    std::shared_lock lock(engineMutex);
    if (openKernel == this) engineFace().cancelLayout();
}

int ZQEngineKernel::interruptedLayouts() { return interruptions; }

// With the engine alone.
void ZQEngineKernel::takeEngine() {
    // Throws out whatever book was open. Its kernel keeps isOpen, and so gets its book back by its
    // own next useEngine. The style goes in before the book is opened. If opening fails, isOpen
    // becomes false, and useEngine then returns empty instead of trying again each time.
    engineFace().destroyContext();
    engineFace().initContext(nullptr);
    engineFace().setHyphenResourcePath(getHyphenResourcePath().toStdString());
    pushPageStyle();
    isOpen = openInEngine(documentPath());
    openKernel = isOpen ? this : nullptr;
}

// Returns a held lock with this kernel's book and style in the engine, or an empty one if no book
// is open. The caller must keep it as long as it uses the engine, and mustn't call this again on
// the same thread meanwhile, since the mutex isn't recursive.
ZQEngineKernel::EngineUse ZQEngineKernel::useEngine() {
    while (true) {
        { const std::lock_guard behindThem(gate); }
        EngineUse use(engineMutex);
        if (!isOpen) return {};
        if (openKernel == this && !hasNewStyle) return use;
        use.unlock();
        // The shared lock had to go first, so everything is asked again here. This waits for
        // running layouts without cancelling them. Afterwards the loop starts over, because
        // another kernel may take the engine before the shared lock is held again.
        std::unique_lock alone(engineMutex);
        if (isOpen && openKernel != this) takeEngine();
        // takeEngine has pushed the style already and cleared the flag, so this acts only when the
        // book was in place and just the style is new.
        if (isOpen && hasNewStyle) pushPageStyle();
    }
}

void ZQEngineKernel::registFontWithFiles(const QStringList& files) {
    registerFonts(files, engine::FontSlot::Chinese);
}

void ZQEngineKernel::registEnglishFont(const QString& file) {
    registerFonts({file}, engine::FontSlot::Latin);
}

// Whoever asks the engine next hands it the style: the main thread would wait here for a page that is drawn,
// and a large photograph takes its time.
void ZQEngineKernel::syncPageStyleSettingToKernel() {
    endCounts();
    // The saved pages belong to the former style.
    setLayoutCache({});
    // Set before the layout is given up: a drawing that fails by it and starts again then finds
    // the new style waiting in useEngine.
    hasNewStyle = true;
    giveUpLayout();
}

// With the engine alone.
void ZQEngineKernel::pushPageStyle() {
    // Cleared before the style is read. A change that comes during the push sets it again and is
    // pushed next time; cleared at the end, it would be lost.
    hasNewStyle = false;
    const Ref<ZQPageStyle> style = pageStyle();
    engine::PageStyle& target = engine::Application::getInstance().getPageStyle();
    pageSize = {int(style->screenSize.width()), int(style->screenSize.height())};
    target.setScreenWidth(pageSize.width());
    target.setScreenHeight(pageSize.height());
    // A whole number, as pixelsFromPoints cuts off: a scale of 2.6 would give 2.
    target.setPictureScale(float(pixelsFromPoints(1)));
    target.setNumberOfCharsOneLine(style->numberOfCharsOneLine);
    const int defaultCount = style->defaultNumberOfCharsOneLine;
    // Without a default of its own, the style's present count serves as the default too.
    target.setDefaultNumberOfCharsOneLine(defaultCount > 0 ? defaultCount : style->numberOfCharsOneLine);
    target.setMarginTop(float(style->margine.top()));
    target.setMarginHorizontal(float(style->margine.left()));
    target.setMarginBottom(float(style->margine.bottom()));
    target.setCSSFilePath(cssFilePath().toUtf8().constData());
    const auto [background, foreground] = engineColors(*style);
    target.setColors(background, foreground);
    const double spacing = lineSpacing(*style);
    target.setVerticalSpaceFactor(spacing > 0 ? float(spacing) : 1);
    // An invalid colour leaves the former pageColor, with which backgroundOfPage fills the page.
    if (style->backgroundColor.isValid()) pageColor = style->backgroundColor.rgb();

    const std::string font = fontNameWithFile(style->fontFilePath).toStdString();
    if (!font.empty()) // without a readable file the former font stays
        engineFace().setCurrentFont(font, style->fontFilePath.toStdString(), engine::FontSlot::Chinese);
    // Comes last, when sizes, margins, spacing and font are all set.
    engineFace().resetLayout();
}

std::pair<int, int> ZQEngineKernel::engineColors(const ZQPageStyle& style) const {
    return {hexRGB(style.backgroundColor), hexRGB(style.foregroundColor)};
}

// Colours don't move any text, so unlike syncPageStyleSettingToKernel this ends no counts and
// keeps the layout cache. If no book is open, the engine gets the colours with the next
// pushPageStyle.
void ZQEngineKernel::resetBackgroundColor() {
    const Ref<ZQPageStyle> style = pageStyle();
    if (!style) return;
    if (style->backgroundColor.isValid()) pageColor = style->backgroundColor.rgb();
    const auto [background, foreground] = engineColors(*style);
    const EngineUse use = useEngine();
    if (use) engineFace().resetColors(background, foreground);
}

// Draws until the page is done or fails for a reason of its own. The image is null if the chapter
// doesn't exist or no book is open; a page that can't be drawn still gives an image, with a notice
// on it or with what was drawn so far.
QImage ZQEngineKernel::imageOfPageNumber(int pageNumber, int galleryImage, int chapter, int* pageType,
                                         const QImage& background) {
    const Ref<ZQOutline> outline = outlines().value(chapter);
    if (!outline) return {};
    const CrashNote note(documentPath());
    const ZQParserOperation::Precedence beforeCounts;
    while (true) {
        // Read before the engine is taken, so that an interruption at any later moment shows as a
        // difference. If it was 7 and somebody cancels the layout, it is 8 when drawPage fails,
        // and the page is drawn again.
        const int before = interruptions;
        const EngineUse use = useEngine();
        if (!use) return {};
        QImage image = backgroundOfPage(background);
        engine::CEBookParams params = paramsFor(*outline, pageNumber);
        params.setGalleryImageIndex(galleryImage);
        const int result = drawPage(params, image, pageType);
        if (result == engine::EntryDone) return image;
        // Asked before the result is judged, as a cancelled layout can look like a broken page.
        // Starting over also releases the engine, which lets in whoever wanted it alone.
        if (interruptions != before) continue;
        if (result == engine::PageNeedsScripts) {
            drawFailureNotice(image, pageStyle()->foregroundColor, "本页",
                              "它由书中的脚本生成，这里不运行脚本");
            return image;
        }
        LogWarning("%1 DrawPage failed!, result = %2", __func__, result);
        // Only these two results get the general notice; with others the page is shown as far as
        // it was drawn.
        if (result != engine::PageFailed && result != engine::NoSuchDocument) return image;
        image = {}; // what was drawn of it goes before more memory is asked for
        image = backgroundOfPage(background);
        drawFailureNotice(image, pageStyle()->foregroundColor);
        return image;
    }
}

// With the engine in use.
QImage ZQEngineKernel::backgroundOfPage(const QImage& background) const {
    // A given background is stretched to the page without regard to its proportions. The engine
    // must be in use because pushPageStyle changes pageSize.
    if (!background.isNull())
        return background.scaled(pageSize, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .convertToFormat(QImage::Format_RGB32);
    QImage image = engine::makeImageToFill(pageSize, QImage::Format_RGB32);
    image.fill(pageColor);
    return image;
}

int ZQEngineKernel::drawPage(const engine::CEBookParams& params, QImage& image, int* pageType) const {
    engine::BitmapTarget target;
    target.width = image.width();
    target.height = image.height();
    target.rowBytes = image.bytesPerLine();
    // The engine draws straight into the image's memory. bits() first gives the image pixels of
    // its own if it shares them, so no other copy is painted over.
    target.pixels = image.bits();

    int flags = 0;
    const int result = engineFace().drawPage(params, target, flags);
    // Written only after success; otherwise the caller's value stays.
    if (result == engine::EntryDone && pageType) *pageType = flags;
    return result;
}

bool ZQEngineKernel::getPageStartIndex(int& start, int& end, int pageNumber, const Ref<ZQOutline>& outline) {
    // What the caller finds when there is no chapter or no open book.
    start = end = -1;
    // Without a chapter the lock stays empty, and the test of it below keeps the null outline from
    // being used.
    const EngineUse use = outline ? useEngine() : EngineUse();
    return use && engineFace().getPageStartEndIndex(paramsFor(*outline, pageNumber), start, end);
}

engine::PicturePart ZQEngineKernel::getPicturePart(int pageNumber, const Ref<ZQOutline>& outline) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    engine::PageRange range;
    if (use) engineFace().getPageRange(paramsFor(*outline, pageNumber), range);
    return range.getPictures();
}

// Answers from the layout cache if there is one, without waiting for the engine, and otherwise has
// the engine lay out the chapter. An element that isn't found gives page 0, so the caller can't
// tell it from one on the first page.
int ZQEngineKernel::getPageIndexByElementIndex(int elementIndex, const Ref<ZQOutline>& outline,
                                               double shareAbove) {
    if (!outline) return 0;
    const auto share = float(shareAbove);
    if (const auto layout = layoutCache())
        return std::max(0, layout->getPageIndexByElementIndex(
                               elementIndex, positionInOutlines(outline->outlineIndex), share));
    const EngineUse use = useEngine();
    if (!use) return 0;
    const engine::CEBookParams params = paramsFor(*outline);
    engineFace().getPageCount(params, 1); // the engine knows the pages of what it has laid out
    return std::max(0, engineFace().getPageIndexByElementIndex(params, elementIndex, share));
}

QString ZQEngineKernel::getContentByPage(const ZQPageModelProtocol& page) {
    const bool hasText = page.outline && page.startElementIndex < page.endElementIndex;
    const EngineUse use = hasText ? useEngine() : EngineUse();
    std::u16string text;
    if (use)
        engineFace().getContentByRange(paramsFor(*page.outline, page.pageNumber), page.startElementIndex,
                                       page.endElementIndex, text);
    return QString::fromStdU16String(text);
}

// When nothing is found or no book is open, the result has the outline but no text.
ZQParagraph ZQEngineKernel::getParagraphWithOutline(const Ref<ZQOutline>& outline, int elementIndex,
                                                    bool isFirst, bool searchForward) {
    ZQParagraph paragraph{outline};
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return paragraph;
    constexpr int longest = 500;
    const engine::CEBookParams params = paramsFor(*outline);
    // Called for the layout it brings about, as in getPageIndexByElementIndex; the number itself
    // isn't needed.
    engineFace().getPageCount(params, 1);
    std::u16string text;
    engine::PageRange range;
    if (!engineFace().getParagraph(params, elementIndex, isFirst, searchForward, longest, text, range))
        return paragraph;
    paragraph.text = QString::fromStdU16String(text);
    paragraph.startElementIndex = range.getStartElementIndex();
    paragraph.endElementIndex = range.getEndElementIndex();
    return paragraph;
}

// Gathers all hits while it has the engine, then reports them one by one without it. Setting stop
// therefore ends only the reports; the search itself is over by then.
void ZQEngineKernel::searchTextWithOutline(const Ref<ZQOutline>& outline, const QString& text,
                                           const SearchResult& result) {
    constexpr int contextLength = 25;
    std::vector<engine::SearchHit> hits;
    {
        const EngineUse use = outline ? useEngine() : EngineUse();
        if (!use) return;
        engineFace().searchText(paramsFor(*outline), {text.toStdString(), false, contextLength},
                                [&](const engine::SearchHit& hit) {
                                    hits.push_back(hit);
                                    return true;
                                });
    }
    // Behind the lock, so that the caller may wait for whatever it likes.
    bool stop = false;
    for (const engine::SearchHit& hit : hits) {
        // The engine gives the first and the last position, the caller gets a start and a length:
        // a hit from 10 to 12 becomes 10 and 3.
        result({hit.contextFirst, hit.contextLast - hit.contextFirst + 1},
               {hit.first, hit.last - hit.first + 1}, QString::fromStdU32String(hit.context), stop);
        if (stop) return;
    }
}

#include "moc_ZQEngineKernel.cpp"
