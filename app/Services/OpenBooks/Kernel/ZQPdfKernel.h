#pragma once

#include "app/Services/OpenBooks/Kernel/PDFDocument.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "platform/core/OperationQueue.h"

// PDF books. `outlines` and `chapters` are both the document's table of contents, three levels deep;
// startPageCount is the page that an entry leads to.
class ZQPdfKernel : public ZQKernel {
    Q_OBJECT
public:
    // The folder that has the fonts for documents without their own; for kernels made from now on.
    static void setResourcePath(const QString& folder);
    static QString resourcePath();

    // How long a page may be drawn, in time of computing.
    explicit ZQPdfKernel(int mostSeconds = PDFDocument::usualSeconds);

    bool loadDocumentWithFilePath(const QString& path) override;
    void unloadDocument() override;
    // Also told of a document that didn't open for this reason.
    bool isNeedPassword() const { return needsPassword; }
    bool hasContent() override { return totalPageNumber() > 0; }

    // The page in the box, with its proportions, times the scale. Sizes are in pixels.
    QSize fitPageNumber(int pageNumber, QSizeF box, double scale);
    static QSize fitPageSize(QSizeF page, QSizeF box, double scale);
    // A page that can't be drawn says so to its client, and is null without one.
    QImage imageOfPageNumber(int pageNumber, QSizeF box, double scale, const Operation* client = nullptr);
    // As large as the screen. The chapter doesn't matter.
    QImage imageOfPageNumber(int pageNumber, const QImage& background = {}) override;
    QImage imageOfPageNumber(int pageNumber, int galleryImage, int chapter, int* pageType,
                             const QImage& background = {}) override;

    // The last entry that begins on the page or before it; NotFound when there is none.
    int outlineIdWhichContainsPageNumber(int pageNumber);

    // On the page drawn last, between two points in its pixels.
    QString selectContentOnPageStartPoint(QPointF start, QPointF end);

    // Ends the drawing that runs; its picture shows what was drawn by then.
    void cancel() override { document.abortDraw(); }
    void cancelDrawingFor(const Operation* client); // which has been cancelled, and no other

protected:
    Structure readStructure() override;

private:
    std::mutex documentMutex; // guards the document but for abortDraw
    PDFDocument document;
    std::mutex clientMutex; // guards the next one
    const Operation* drawsFor = nullptr;
    std::atomic<bool> needsPassword{false};
};
