/*
 * Opens a PDF, reads its table of contents and draws its pages. Calls on the open document are
 * made under documentMutex, so a long draw holds up the others; abortDraw is the exception. A
 * second lock, clientMutex, covers just the note of whom the draw is for, which lets
 * cancelDrawingFor reach a draw that is running. The page requests inherited from ZQKernel end in
 * the one method that takes a box and a client.
 */
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"

#include "app/Services/OpenBooks/Kernel/FailedPage.h"
#include "engine/canvas/PixelMemory.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QFileInfo>

#include <algorithm>

namespace {

QString& resourceFolder() {
    static QString folder = Sandbox::library();
    return folder;
}

}

void ZQPdfKernel::setResourcePath(const QString& folder) { resourceFolder() = folder; }
QString ZQPdfKernel::resourcePath() { return resourceFolder(); }

// The resource path is read here, so setResourcePath has to come before the kernel is made.
ZQPdfKernel::ZQPdfKernel(int mostSeconds) : document(resourcePath(), mostSeconds) {}

bool ZQPdfKernel::loadDocumentWithFilePath(const QString& path) {
    // With no book open documentPath is empty too, so an empty path mustn't count as already
    // loaded.
    if (!path.isEmpty() && path == documentPath()) return true;
    unloadDocument();
    PDFDocument::OpenResult result = PDFDocument::Damaged;
    if (QFileInfo(path).isFile()) {
        std::lock_guard lock(documentMutex);
        result = document.open(path);
        setTotalPageNumber(document.pageCount());
    }
    needsPassword = result == PDFDocument::NeedsPassword;
    if (result == PDFDocument::Opened)
        setDocumentPath(path); // a path that failed is tried again
    else
        LogWarning("打开 pdf 失败! path :[%1]", path);
    return result == PDFDocument::Opened;
}

void ZQPdfKernel::unloadDocument() {
    {
        // The structure's lock comes before all others, so this one is let go before
        // forgetStructure is called.
        std::lock_guard lock(documentMutex);
        document.close();
    }
    needsPassword = false;
    setDocumentPath({});
    setTotalPageNumber(0);
    forgetStructure();
}

ZQKernel::Structure ZQPdfKernel::readStructure() {
    constexpr int deepestLevel = 2;
    std::lock_guard lock(documentMutex);
    QList<Ref<ZQOutline>> outlines;
    for (const PDFDocument::OutlineEntry& entry : document.outline(deepestLevel)) {
        const auto outline = make<ZQOutline>();
        outline->text = entry.title;
        outline->level = entry.depth;
        outline->startPageCount = entry.page;
        outline->parentIndex = entry.parent;
        outline->outlineIndex = int(outlines.size());
        outlines << outline;
    }
    return {outlines, outlines};
}

// Cross products tell which side of the box limits the page. Fractions are dropped before scaling
// and again after it: a 595x842 page in a 300x300 box at scale 2 is bound by the height, its width
// is 211.99, cut to 211, and the result is 422x600.
QSize ZQPdfKernel::fitPageSize(QSizeF page, QSizeF box, double scale) {
    const int boxWidth = int(box.width()), boxHeight = int(box.height());
    int width = boxWidth, height = boxHeight;
    if (page.width() * boxHeight >= page.height() * boxWidth)
        height = int(page.height() * boxWidth / page.width());
    else
        width = int(page.width() * boxHeight / page.height());
    return {int(width * scale), int(height * scale)};
}

QSize ZQPdfKernel::fitPageNumber(int pageNumber, QSizeF box, double scale) {
    std::lock_guard lock(documentMutex);
    return fitPageSize(document.pageSize(pageNumber), box, scale);
}

QImage ZQPdfKernel::imageOfPageNumber(int pageNumber, QSizeF box, double scale, const Operation* client) {
    std::lock_guard lock(documentMutex);
    if (pageNumber < 0 || pageNumber >= document.pageCount()) return {};
    QImage image =
        engine::makeImageToFill(fitPageSize(document.pageSize(pageNumber), box, scale), QImage::Format_RGB32);
    const auto setClient = [this](const Operation* newClient) {
        std::lock_guard change(clientMutex);
        drawsFor = newClient;
    };
    if (image.isNull()) return image;
    setClient(client);
    // The callback also catches a client that was cancelled before drawsFor named it, when
    // cancelDrawingFor found no match.
    const auto result =
        document.drawPage(pageNumber, image, [client] { return !client || !client->isCancelled(); });
    // Cleared while documentMutex is still held, so a late cancel for this client can't abort the
    // next draw.
    setClient(nullptr);
    if (result == PDFDocument::Aborted) LogDebug("drawPage canceled");
    const bool hasFailed = result == PDFDocument::TookTooLong || result == PDFDocument::Lost;
    // Without a client the caller gets a null image; with one it gets a white page that carries
    // the notice. An aborted draw takes neither way and returns the image as it stands.
    if (hasFailed && !client) return {};
    if (hasFailed) {
        image.fill(Qt::white);
        drawFailureNotice(image, Qt::black, "本页");
    }
    return image;
}

void ZQPdfKernel::cancelDrawingFor(const Operation* client) {
    std::lock_guard change(clientMutex);
    if (client && client == drawsFor) document.abortDraw();
}

QImage ZQPdfKernel::imageOfPageNumber(int pageNumber, const QImage&) {
    // The box is in pixels already, hence scale 1.
    return imageOfPageNumber(pageNumber, screenPixelBounds().size(), 1);
}

QImage ZQPdfKernel::imageOfPageNumber(int pageNumber, int, int, int*, const QImage& background) {
    return imageOfPageNumber(pageNumber, background);
}

int ZQPdfKernel::outlineIdWhichContainsPageNumber(int pageNumber) {
    const QList<Ref<ZQOutline>> all = outlines();
    // Searches from the back, so of several entries on one page the last wins: with starts 0, 5, 5
    // and 12, page 7 gives index 2. A page before the first entry gives NotFound.
    const auto found = std::find_if(all.rbegin(), all.rend(), [pageNumber](const Ref<ZQOutline>& outline) {
        return outline->startPageCount <= pageNumber;
    });
    return found == all.rend() ? NotFound : (*found)->outlineIndex;
}

QString ZQPdfKernel::selectContentOnPageStartPoint(QPointF start, QPointF end) {
    std::lock_guard lock(documentMutex);
    return document.selectText(start, end);
}

#include "moc_ZQPdfKernel.cpp"
