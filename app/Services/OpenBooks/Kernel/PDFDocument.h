#pragma once

#include "platform/core/FileHost.h"

#include <QImage>
#include <QList>
#include <QVariantMap>

#include <atomic>

struct PDFCall;

// A PDF file, read by a program of its own (FileHost): what is wrong with it can neither end the application
// nor hold it up. One thread at a time, but for abortDraw.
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

    // How long the file may be opened, or a page drawn, in time of computing; tests need less.
    static inline int usualSeconds = 10;

    // The folder has the fonts for documents without their own; what it lacks the library brings.
    PDFDocument(const QString& resourceFolder, int mostSeconds);
    ~PDFDocument();
    PDFDocument(const PDFDocument&) = delete;
    PDFDocument& operator=(const PDFDocument&) = delete;

    // Closes the one before.
    OpenResult open(const QString& path, const QString& password = {});
    void close();

    int pageCount() const { return pageCount_; }
    // The entries that lead to a page of the document, each before its children.
    QList<OutlineEntry> outline(int deepest);

    // At one pixel a point; 100 × 100 for a page that can't be read.
    QSize pageSize(int page);
    // Fills the picture, which is of the format RGB32, with the whole page. A file may ask for more than can
    // ever be drawn: such a page is given up after a while, and isn't tried again.
    // The drawing also ends when the file is deleted. Whether it is still wanted is asked once it can be
    // aborted.
    DrawResult drawPage(int page, QImage& picture, const std::function<bool()>& isWanted = {});
    // From any thread: ends the drawing that runs, if there is one.
    void abortDraw() { isAborted = true; }

    // Between two points of the page drawn last, in its pixels.
    QString selectText(QPointF from, QPointF to);

private:
    bool ask(PDFCall& call); // false without an answer: then the same isn't asked again
    void giveUp(const PDFCall& call, bool isSlow);
    bool isGivenUp(const PDFCall& call) const;
    QString nameOfFile() const;

    const QByteArray fonts;
    const int mostSeconds;
    QString path;
    QByteArray password;
    std::unique_ptr<FileHost> host; // that has the file open; null without one, and when it had to be ended
    std::atomic<bool> isAborted{false};
    int pageCount_ = 0;
    QVariantMap givenUp; // questions, and for how wide a picture
    QSize drawnSize;
    int drawnPage = -1;
};
