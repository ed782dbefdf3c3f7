/*
 * Makes books for the reader benchmarks, each at a new path. Without BENCH_BOOK the text is
 * generated, chapter by chapter, with the running number of the book as the seed, so that books of
 * one run differ while a later run gets the same ones again.
 */
#include "bench/reader/LongBook.h"

#include "platform/core/Files.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QFileInfo>
#include <QRandomGenerator>
#include <QTemporaryDir>

namespace {
constexpr int pagesAChapter = 13;
constexpr int paragraphsAChapter = 51;

// Three thousand characters, a few of them often and most of them seldom, as in real texts.
QString paragraph(QRandomGenerator& random) {
    QString text;
    for (int clauses = random.bounded(4, 12); clauses > 0; --clauses) {
        for (int length = random.bounded(5, 14); length > 0; --length)
            text += QChar(0x4e00 + int(std::pow(3000, random.generateDouble())));
        text += clauses > 1 ? "，" : "。";
    }
    return "<p>" + text + "</p>";
}

QByteArray generate(int pages, int seed) {
    QRandomGenerator random(seed);
    engine::test::EpubBuilder book;
    // 1300 pages make 100 chapters. The division drops the rest, and fewer than 13 pages give no
    // chapter.
    for (int chapter = 1; chapter <= pages / pagesAChapter; ++chapter) {
        const QString title = QString("第%1章").arg(chapter), file = QString("%1.xhtml").arg(chapter);
        QString body = "<h2>" + title + "</h2>";
        for (int count = 0; count < paragraphsAChapter; ++count)
            body += paragraph(random);
        book.page(file.toStdString(), body.toStdString());
        book.navigation(
            QString("<navPoint><navLabel><text>%1</text></navLabel><content src='%2'/></navPoint>")
                .arg(title, file)
                .toStdString());
    }
    return QByteArray::fromStdString(book.archive());
}
}

QString newLongBook(int pages) {
    static const QTemporaryDir folder;
    static int books = 0;
    const QString given = qEnvironmentVariable("BENCH_BOOK");
    const QString path = folder.filePath(
        QString("book%1.%2").arg(++books).arg(given.isEmpty() ? "epub" : QFileInfo(given).suffix()));
    if (given.isEmpty())
        Files::writeAtomically(path, generate(pages, books));
    else
        QFile::copy(given, path);
    return path;
}
