#pragma once

#include "standin/core/Row.h"
#include "standin/http/Messages.h"

namespace standin {
struct Chapter {
    QString title;
    QStringList paragraphs; // "> " begins a line of verse, "## " a heading
};

// Of "books/texts/<work>.txt", in which "# " begins a chapter.
const QList<Chapter>& chaptersOf(const QString& work);
QString chapterPage(const Chapter& chapter); // as XHTML

enum class Extent { Trial, Whole };

// The EPUB of a row of `books`: the same bytes every time.
QByteArray bookFile(const Row& book, Extent extent);
qint64 bookFileSize(const Row& book, Extent extent);
// Its length as readers of plans measure it: a character counts 1, a picture by its area.
qint64 weightedCountOf(const Row& book);

// A book or a chapter, or the range of it that was asked for, with the headers of a download.
ServerAnswer answerWithDownload(const QByteArray& content, const QString& name, const ServerRequest& request);
}
