/*
 * Builds the EPUB of a book from its text, its appendix or its comic pictures, and sends it or an
 * archive of chapters as a download. The text is split into chapters once for each work, an extent
 * chooses how many of them go in, and the forms of the topic are filled with the pages and lists
 * that result. The size of a file is found by building it without drawing the cover, so both ways
 * must put in the same number of bytes. Sizes, chapters and weighted counts are kept in static
 * maps for as long as the program runs.
 */
#include "standin/books/BookFiles.h"

#include "standin/Topic.h"
#include "standin/books/Appendix.h"
#include "standin/books/Books.h"
#include "standin/books/Covers.h"
#include "standin/books/Ownership.h"
#include "standin/books/Zip.h"
#include "standin/pictures/Pictures.h"
#include "standin/plans/Plans.h"
#include "standin/serials/Comics.h"
#include "standin/serials/Serials.h"
#include "standin/shelf/Vip.h"

#include <QRegularExpression>

#include <map>

namespace standin {
namespace {
// The cover is filled up to this size, so that lists can tell a file's size without drawing it.
constexpr qsizetype coverBytes = 160 * 1024;

// Each "{key}" in the form gives way to its value as it stands, so text must be escaped for XML
// before it comes here, while ready markup such as the list of items goes in unchanged.
QByteArray filledForm(const QString& name, const QMap<QString, QString>& values = {}) {
    QString text = QString::fromUtf8(topicFile("books/epub/" + name));
    for (auto [key, value] : values.asKeyValueRange())
        text.replace('{' + key + '}', value);
    return text.toUtf8();
}

// Takes a copy of the known chapters, since the cut and the added ones must not reach the list
// that chaptersOf keeps.
QList<Chapter> chaptersIn(const Row& book, Extent extent) {
    QList<Chapter> chapters = chaptersOf(book.text("work"));
    if (extent == Extent::Trial) {
        // A third of the chapters, rounded up: 10 chapters leave (10 + 2) / 3 = 4, and a single
        // one stays. The cut comes before the two additions, so neither counts towards the third.
        chapters.resize((chapters.size() + 2) / 3);
        chapters.append(
            {"试读结束", {"试读到这里就结束了。购买全本，即可继续阅读《" + book.text("title") + "》。"}});
    }
    chapters.prepend(
        {"关于本书",
         {book.text("descs"), book.text("recommandWords"), "## 关于作者", book.text("authorIntroduction"),
          "## 版本说明",
          "本书为选读本，收录原作的部分篇章或为其撰写的导读，由" + book.text("publisher") + "编选。"}});
    return chapters;
}

// A page that is not drawn is as large as one that is.
Appendix comicOf(const Row& book, Extent extent, bool draws) {
    Appendix comic;
    const QList<Chapter>& chapters = chaptersOf(book.text("work"));
    // Places count from 1 and the list from 0. A trial has just the first chapter.
    for (int place = 1; place <= (extent == Extent::Trial ? 1 : chapters.size()); ++place) {
        const QString title = chapters[place - 1].title;
        comic.pages.append({QString("chapter%1").arg(place), title, comicChapterPage(place)});
        for (const ZipEntry& picture : comicPictures(book, place, title, draws))
            comic.files.append({picture.name, "image/jpeg", picture.content});
    }
    return comic;
}

// Without a cover, only its size is right.
QByteArray epubOf(const Row& book, Extent extent, const QByteArray& cover) {
    const bool isComic = hasComic(book);
    QList<ZipEntry> pages;
    QString items, spine, points;
    // Enters a page in the archive, the manifest, the reading order and the table of contents
    // together, under one name that must be unique in the book. The page is appended first, so its
    // play order is the new size of the list and begins with 1.
    const auto addPage = [&](const QString& name, const QString& title, const QByteArray& page) {
        pages.append({"OEBPS/" + name.toUtf8() + ".xhtml", page});
        items +=
            QStringLiteral("<item id='%1' href='%1.xhtml' media-type='application/xhtml+xml'/>\n").arg(name);
        spine += QStringLiteral("<itemref idref='%1'/>\n").arg(name);
        points += QStringLiteral("<navPoint id='%1' playOrder='%2'><navLabel><text>%3</text></navLabel>"
                                 "<content src='%1.xhtml'/></navPoint>\n")
                      .arg(name, QString::number(pages.size()), title.toHtmlEscaped());
    };
    for (const Chapter& chapter : isComic ? QList<Chapter>() : chaptersIn(book, extent))
        addPage(QString("chapter%1").arg(pages.size() + 1), chapter.title, chapterPage(chapter).toUtf8());
    // A comic has its pictures in place of text and appendix. An empty cover means that only the
    // size is wanted, so the pictures are not drawn then. The trial of another book goes without
    // the appendix.
    const Appendix appendix = isComic                   ? comicOf(book, extent, !cover.isEmpty())
                              : extent == Extent::Whole ? appendixOf(book.text("work"))
                                                        : Appendix();
    for (const Appendix::Page& page : appendix.pages)
        addPage(page.name, page.title, page.content);
    // Files are named in the manifest but not in the reading order, as they are shown from within
    // pages. They come after all pages, so that they do not disturb the play order.
    for (const Appendix::File& file : appendix.files) {
        items += QStringLiteral("<item id='%1' href='%1' media-type='%2'/>\n").arg(file.name, file.type);
        pages.append({"OEBPS/" + file.name.toUtf8(), file.content});
    }
    QMap<QString, QString> values{{"items", items}, {"spine", spine}, {"points", points}};
    values["kind"] = isComic ? "<meta name='zq-catagory' content='comic'/>\n" : "";
    for (const char* column : {"id", "title", "author", "publisher"})
        values[column] = book.text(column).toHtmlEscaped();
    // The EPUB standard wants "mimetype" as the first entry. The cover is padded with zero bytes
    // to 160 * 1024 = 163840, but a larger one is not cut, so a drawn cover must stay within this
    // for the size told in lists to hold.
    return zipOf(QList<ZipEntry>{{"mimetype", "application/epub+zip"},
                                 {"META-INF/container.xml", filledForm("container.xml")},
                                 {"OEBPS/content.opf", filledForm("content.opf", values)},
                                 {"OEBPS/toc.ncx", filledForm("toc.ncx", values)},
                                 {"OEBPS/style.css", filledForm("style.css")},
                                 {"OEBPS/cover.xhtml", filledForm("cover.xhtml", values)},
                                 {"OEBPS/cover.jpg", cover.leftJustified(coverBytes, '\0')}} +
                 pages);
}
}

// Reads the text on the first request for a work and hands out the kept list afterwards. The
// reference stays valid because a std::map does not move its elements when others are added. Lines
// before the first "# " belong to no chapter and are dropped, and a text without any chapter is a
// fault, so callers may take the first or last chapter without asking.
const QList<Chapter>& chaptersOf(const QString& work) {
    static std::map<QString, QList<Chapter>> known;
    QList<Chapter>& chapters = known[work];
    if (!chapters.isEmpty()) return chapters;
    const QString text = QString::fromUtf8(topicFile("books/texts/" + work + ".txt"));
    for (const QString& line : text.split('\n', Qt::SkipEmptyParts))
        if (line.startsWith("# "))
            chapters.append({line.mid(2), {}});
        else if (!chapters.isEmpty())
            chapters.last().paragraphs << line;
    if (chapters.isEmpty()) fault("no chapters in the text of " + work);
    return chapters;
}

// The marks are looked for in the raw line and cut off before escaping, which would turn "> " into
// "&gt; " and hide it.
QString chapterPage(const Chapter& chapter) {
    QString body;
    for (const QString& line : chapter.paragraphs)
        if (line.startsWith("## "))
            body += "<h2>" + line.mid(3).toHtmlEscaped() + "</h2>\n";
        else if (line.startsWith("> "))
            body += "<p class='verse'>" + line.mid(2).toHtmlEscaped() + "</p>\n";
        else
            body += "<p>" + line.toHtmlEscaped() + "</p>\n";
    return filledForm("chapter.xhtml", {{"title", chapter.title.toHtmlEscaped()}, {"body", body}});
}

QByteArray bookFile(const Row& book, Extent extent) {
    return epubOf(book, extent, jpegOf(drawCover(book, {630, 900})));
}

// Keeps a size for each book and extent, with 0 for one not yet measured. A later change to the
// row does not alter a size already kept.
qint64 bookFileSize(const Row& book, Extent extent) {
    static QMap<std::pair<qint64, Extent>, qint64> known;
    qint64& size = known[{book.number("id"), extent}];
    if (!size) size = epubOf(book, extent, {}).size();
    return size;
}

// Adds up the characters of the chapters without their marks, so "## 版本说明" counts 4, and those of
// the appendix pages without their markup. Each "scene-" in a page adds 588, each video 141 and
// the cover 70.
qint64 weightedCountOf(const Row& book) {
    constexpr qint64 coverWeight = 70, sceneWeight = 588, filmWeight = 141;
    // The whole head goes first, for if only its tags were removed, the title within it would be
    // counted as text.
    static const QRegularExpression markup("<head>.*</head>|<[^>]*>|\\s{2,}|\\n",
                                           QRegularExpression::DotMatchesEverythingOption);
    static QMap<qint64, qint64> known;
    qint64& count = known[book.number("id")];
    if (count) return count;
    // The weight of the cover also keeps a finished count from being 0, which stands for one not
    // yet made.
    count = coverWeight;
    for (const Chapter& chapter : chaptersIn(book, Extent::Whole))
        for (const QString& line : QStringList{chapter.title} + chapter.paragraphs)
            count += line.size() - (line.startsWith("## ") ? 3 : line.startsWith("> ") ? 2 : 0);
    for (const Appendix::Page& page : appendixOf(book.text("work")).pages)
        count += QString::fromUtf8(page.content).remove(markup).size() +
                 sceneWeight * page.content.count("scene-") + filmWeight * page.content.count("<video");
    return count;
}

namespace {
// A member takes the book from the channel also in a plan, to have it when that has ended.
void claimWhole(World& world, qint64 user, const Row& book) {
    const qint64 id = book.number("id");
    // Whoever may read the book without a plan has nothing to claim.
    if (mayReadWithoutPlan(world, user, book)) return;
    // In a plan the book may be downloaded even by a user who cannot take it from the channel;
    // nothing is recorded for that user then.
    if (isInTraining(world, user, id) && !mayTakeVipBook(world, user, id)) return;
    // All others must succeed in taking the book, and a failure ends the download with Forbidden.
    if (!takeVipBook(world, user, id)) refuse(Status::Forbidden, "您还没有购买这本书");
}
}

// Anybody may have the trial.
STANDIN_DOWNLOAD(downloadMediaWhole) {
    const Row book = call.row("books", "mediaId");
    const bool isSerial = QList{MediaType::Serial, MediaType::Comic}.contains(book.number("mediaType"));
    // A serial or comic is sent as the chapters from 1 to the last in a zip. One that the viewer
    // may not read whole falls through to the refusal below, because it is no e-book.
    if (isSerial && mayReadWhole(world, call.viewer(), book))
        return answerWithDownload(chapterArchive(book, 1, book.number("chapterCnt")),
                                  book.text("id") + ".zip", call.request);
    if (book.number("mediaType") != MediaType::EBook) refuse(Status::BadParameter, "这本书不能整本下载");
    const Extent extent = call.number("isFull", 0) ? Extent::Whole : Extent::Trial;
    // The claim comes before the file is built, so that a refused request costs no drawing. A
    // request without "isFull" gets the trial and skips it.
    if (extent == Extent::Whole) claimWhole(world, call.user(), book);
    return answerWithDownload(bookFile(book, extent), book.text("id") + ".epub", call.request);
}

// The ending of the name decides the content type: ".zip" is named as such and anything else goes
// out as plain bytes.
ServerAnswer answerWithDownload(const QByteArray& content, const QString& name,
                                const ServerRequest& request) {
    const QByteArray type = name.endsWith(".zip") ? "application/zip" : "application/octet-stream";
    ServerAnswer answer = answerWithBytes(content, type, request);
    answer.headers["Content-Disposition"] = "attachment; filename=" + name.toUtf8();
    answer.headers["statusCode"] = "0";
    return answer;
}
}
