/*
 * Picks the kernel that fits a file, opens the file with it, and holds what the kernels have in
 * common. Process-wide settings lie behind one mutex; in each kernel one mutex guards path and
 * style, and another the structure. The structure is read when it is first asked for and kept
 * until it is replaced or forgotten. Many of the remaining methods are defaults that answer with
 * nothing, for kernels that can't do such a thing, or overloads that take a page apart and pass it
 * to the one that kernels override.
 */
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"

#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQTxtKernel.h"
#include "engine/entry/CTxtInterface.h"
#include "platform/core/Log.h"
#include "platform/ui/UIScreen.h"

#include <QFileInfo>

#include <algorithm>

namespace {

struct Settings {
    std::mutex mutex; // guards the others
    QString cssFilePath;
    QString hyphenResourcePath;
    Ref<ZQPageStyle> defaultPageStyle;
};

// Made at the first call, which the language makes safe between threads and independent of the
// order in which static objects are set up.
Settings& settings() {
    static Settings settings;
    return settings;
}

// Returns a copy, made while the lock is still held, so the caller never reads a value that is
// being replaced.
template <typename T>
T setting(T Settings::*value) {
    std::lock_guard lock(settings().mutex);
    return settings().*value;
}

template <typename T>
void setSetting(T Settings::*value, const T& newValue) {
    std::lock_guard lock(settings().mutex);
    settings().*value = newValue;
}

// The numbers go to the engine as they are, so they can't be changed here alone.
enum Direction { ToTraditional = 0, ToSimplified = 1 };

QString convert(const QString& text, Direction direction) {
    return QString::fromStdU16String(
        engine::CTxtInterface::getInstance().convertChineseString(text.toStdU16String(), direction));
}

// The suffix is looked at before the kind of file, so a folder named "a.txt" gets the text kernel.
// Any folder with no such suffix goes to the EPUB kernel.
Ref<ZQKernel> kernelFor(const QFileInfo& file) {
    const QString extension = file.suffix().toLower();
    if (extension == "txt") return make<ZQTxtKernel>();
    if (extension == "pdf") return make<ZQPdfKernel>();
    if (extension == "epub" || extension == "html" || file.isDir()) return make<ZQEpubKernel>();
    return nullptr;
}

}

// Null for an empty or missing path, for a file that ended the application before, and for an
// unsupported kind. The outcome of loading isn't passed on: a kernel comes back even if it
// couldn't open the file.
Ref<ZQKernel> ZQKernel::kernelByLoadingDocumentPath(const QString& path) {
    if (path.isEmpty()) {
        LogWarning("请输入路径!");
        return nullptr;
    }
    const QFileInfo file(path);
    if (!file.exists()) return nullptr;
    if (CrashNote::isLeftFor(path)) {
        LogWarning("not opened again, since it has ended the application: %1", path);
        return nullptr;
    }
    // Stands until the function returns, so that a crash while opening leaves it behind for the
    // check above. That check must come first, or it would find this very note.
    const CrashNote note(path);
    const Ref<ZQKernel> kernel = kernelFor(file);
    static std::mutex opening;
    // Books for the shared engine are opened one after the other. A PDF kernel doesn't take the
    // lock, so it neither waits for them nor holds them up.
    std::unique_lock lock(opening, std::defer_lock);
    // The cast gives null for a null kernel, so an unsupported file takes the lock too, which does
    // no harm.
    const bool hasOwnProgram = qobject_cast<ZQPdfKernel*>(kernel.get());
    if (!hasOwnProgram) lock.lock();
    if (kernel)
        kernel->loadDocumentWithFilePath(path);
    else
        LogWarning("暂时未支持该文件 %1", path);
    return kernel;
}

void ZQKernel::setCSSFilePath(const QString& path) { setSetting(&Settings::cssFilePath, path); }
QString ZQKernel::cssFilePath() { return setting(&Settings::cssFilePath); }
void ZQKernel::setHyphenResourcePath(const QString& path) { setSetting(&Settings::hyphenResourcePath, path); }
QString ZQKernel::getHyphenResourcePath() { return setting(&Settings::hyphenResourcePath); }

void ZQKernel::setDefaultPageStyle(const Ref<ZQPageStyle>& style) {
    setSetting(&Settings::defaultPageStyle, style);
}

// Tests and creates under a single lock, so two threads asking first get the same style. It can't
// use setting() and setSetting() for this: they lock the same mutex, which a thread can't take
// twice. After a null style has been set, a new one is made here.
Ref<ZQPageStyle> ZQKernel::defaultPageStyle() {
    std::lock_guard lock(settings().mutex);
    if (!settings().defaultPageStyle) settings().defaultPageStyle = make<ZQPageStyle>();
    return settings().defaultPageStyle;
}

// Set on the engine's one text interface, so it holds for the whole process and not for a single
// book.
void ZQKernel::setBig5EncodingEnabled(bool enabled) {
    engine::CTxtInterface::getInstance().setBig5EncodingEnabled(enabled);
}

// The result is again a QString; only the characters change, not the encoding.
QString ZQKernel::convertStringBig5(const QString& text) { return convert(text, ToTraditional); }
QString ZQKernel::convertStringGB(const QString& text) { return convert(text, ToSimplified); }

bool ZQKernel::loadDocumentWithFilePath(const QString&) { return false; }

QString ZQKernel::documentPath() const {
    std::lock_guard lock(mutex);
    return path;
}

void ZQKernel::setDocumentPath(const QString& newPath) {
    std::lock_guard lock(mutex);
    path = newPath;
}

// The caller must hold structureMutex, also for as long as it uses the reference. readStructure()
// runs under that lock and must not call outlines() or chapters(), which would come back here
// before structure is set.
ZQKernel::Structure& ZQKernel::knownStructure() {
    if (!structure) structure = readStructure();
    return *structure;
}

// Replaces both lists at once and spares the reading if none has happened yet.
void ZQKernel::setStructure(const Structure& known) {
    std::lock_guard lock(structureMutex);
    structure = known;
}

// The next one to ask for outlines or chapters reads them from the book again. Lists handed out
// earlier stay as they are.
void ZQKernel::forgetStructure() {
    std::lock_guard lock(structureMutex);
    structure.reset();
}

// Hands out a copy of the list, so it can be walked without the lock, but the outlines in it are
// the shared objects.
QList<Ref<ZQOutline>> ZQKernel::outlines() {
    std::lock_guard lock(structureMutex);
    return knownStructure().outlines;
}

void ZQKernel::setOutlines(const QList<Ref<ZQOutline>>& outlines) {
    std::lock_guard lock(structureMutex);
    // Reads the structure first if need be. Otherwise the chapters would count as known while they
    // are empty, and would never be read.
    knownStructure().outlines = outlines;
}

QList<Ref<ZQOutline>> ZQKernel::chapters() {
    std::lock_guard lock(structureMutex);
    return knownStructure().chapters;
}

void ZQKernel::setChapters(const QList<Ref<ZQOutline>>& chapters) {
    std::lock_guard lock(structureMutex);
    knownStructure().chapters = chapters;
}

// Tries the place of the same number first, which is right as long as no file has been left out.
// With the outlineIndex values 0, 2, 3 a request for 2 finds 3 at that place, and the search then
// gives position 1.
int ZQKernel::positionInOutlines(int outlineIndex) {
    const QList<Ref<ZQOutline>> all = outlines();
    const auto isWanted = [&](const Ref<ZQOutline>& outline) {
        return outline->outlineIndex == outlineIndex;
    };
    if (outlineIndex >= 0 && outlineIndex < all.size() && isWanted(all[outlineIndex])) return outlineIndex;
    const auto found = std::ranges::find_if(all, isWanted);
    return found == all.end() ? NotFound : int(found - all.begin());
}

Ref<ZQPageStyle> ZQKernel::pageStyle() const {
    std::lock_guard lock(mutex);
    return style;
}

void ZQKernel::setPageStyle(const Ref<ZQPageStyle>& newStyle) {
    std::lock_guard lock(mutex);
    style = newStyle;
}

QImage ZQKernel::imageOfPageNumber(int, const QImage&) { return {}; }
QImage ZQKernel::imageOfPageNumber(int, int, int, int*, const QImage&) { return {}; }
bool ZQKernel::getPageStartIndex(int&, int&, int, const Ref<ZQOutline>&) { return false; }

ZQParagraph ZQKernel::getParagraphWithOutline(const Ref<ZQOutline>& outline, int, bool, bool) {
    // Gives back the outline with no text, so the caller still sees which chapter it asked about.
    return {outline};
}

QString ZQKernel::selectContentOnPage(const ZQPageModelProtocol& page, QPointF start, QPointF end) {
    return selectContentOnPage(page.pageNumber, page.outline, start, end);
}

QString ZQKernel::selectContentOnPage(int, const Ref<ZQOutline>&, QPointF, QPointF) { return {}; }
QString ZQKernel::selectContentOnPage(const ZQPageModelProtocol&, int, int) { return {}; }

QList<QRectF> ZQKernel::selectedRectsOnPage(const ZQPageModelProtocol& page, QPointF start, QPointF end) {
    return selectedRectsOnPage(page.pageNumber, page.outline, start, end);
}

QList<QRectF> ZQKernel::selectedRectsOnPage(int, const Ref<ZQOutline>&, QPointF, QPointF) { return {}; }
QList<QRectF> ZQKernel::selectedRectsOnPage(const ZQPageModelProtocol&, int, int) { return {}; }

// A range that starts and ends at the same point; how much it selects there is up to the kernel's
// override.
QList<QRectF> ZQKernel::selectedRectsOnPage(const ZQPageModelProtocol& page, QPointF point) {
    return selectedRectsOnPage(page, point, point);
}

std::pair<int, int> ZQKernel::selectedElementLocationOnPage(const ZQPageModelProtocol&, QPointF, QPointF) {
    // The pair for "nothing selected", since 0 would be a valid element.
    return {-1, -1};
}

QImage ZQKernel::renderString(const QString& text, bool asHtml, int width, int height,
                              double verticalSpaceFactor, const UIEdgeInsets& pageMargin) {
    engine::TextFrame frame;
    frame.width = width;
    // A negative height is passed on as 0.
    frame.height = std::max(height, 0);
    frame.left = float(pageMargin.left());
    frame.top = float(pageMargin.top());
    frame.bottom = float(pageMargin.bottom());
    frame.lineSpacing = float(verticalSpaceFactor);
    engine::RenderedBitmap bitmap;
    const int result =
        engine::CTxtInterface::getInstance().renderHtmlString(text.toStdString(), asHtml, frame, bitmap);
    // The bitmap is read only after the engine reports success; any other code is logged and gives
    // a null image.
    if (result == engine::EntryDone) return createImageFromPixels(bitmap);
    LogWarning("%1 fail code = %2", __func__, result);
    return {};
}

QRectF ZQKernel::screenBounds() { return UIScreen::mainScreen().bounds(); }
// Always starts at 0, 0, even if the bounds in points start elsewhere; only the size is converted.
QRectF ZQKernel::screenPixelBounds() { return {{0, 0}, pixelSizeFromPoints(screenBounds().size())}; }

#include "moc_ZQKernel.cpp"
