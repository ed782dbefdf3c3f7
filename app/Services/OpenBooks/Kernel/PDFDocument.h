#pragma once

#include <QImage>
#include <QList>
#include <QString>

#include <functional>
#include <memory>

// A PDF file as the library for such files sees it. One thread at a time, but for abortDraw.
class PDFDocument {
public:
    enum OpenResult { Opened, NeedsPassword, Damaged };
    enum DrawResult { Drawn, Aborted, TookTooLong, Lost }; // the last in files that were cut short
    struct OutlineEntry {
        int depth = 0; // 0 for the top
        QString title;
        int page = 0;
        int parent = -1; // its position in the list
    };

    // The folder has the fonts for documents without their own; what it lacks the library brings.
    explicit PDFDocument(const QString& resourceFolder);
    ~PDFDocument();
    PDFDocument(const PDFDocument&) = delete;
    PDFDocument& operator=(const PDFDocument&) = delete;

    // Closes the one before.
    OpenResult open(const QString& path, const QString& password = {});
    void close();

    int pageCount() const;
    // The entries that lead to a page of the document, each before its children.
    QList<OutlineEntry> outline(int deepest) const;

    // At one pixel a point; 100 × 100 for a page that can't be read.
    QSize pageSize(int page);
    // Fills the picture, which is of the format RGB32, with the whole page. A file may ask for more than can
    // ever be drawn: such a page is given up after a while, and isn't tried again soon. The drawing also ends
    // when the file is deleted. Whether it is still wanted is asked once it can be aborted.
    DrawResult drawPage(int page, QImage& picture, const std::function<bool()>& isWanted = {});
    // From any thread: ends the drawing that runs, if there is one.
    void abortDraw();

    // Between two points of the page drawn last, in its pixels.
    QString selectText(QPointF from, QPointF to);

private:
    struct Library;
    std::unique_ptr<Library> library;
};
