/*
 * Turns a row of `books` into its table of contents. The titles come from the chapters of the
 * work's text and are filled up with invented ones to the row's "chapterCnt"; both actions start
 * from that list. The fuller action then cuts the wanted range into volumes and marks each chapter
 * as free or bought for the viewer, going by the chapter's id.
 */
#include "standin/books/Contents.h"

#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/serials/Comics.h"

namespace standin {
namespace {
constexpr int chaptersOfVolume = 50;

// For the chapters of a long serial that its text does not have.
QString madeUpTitle(qsizetype index) {
    // The lists have 11 and 13 entries, which share no factor, so a pair comes again only after
    // 143 chapters. Index 249 takes places[7] and deeds[2] and gives "第250回 洪泽湖巧设机关".
    static const QStringList places =
        QString("开封府 陷空岛 茉花村 太师府 襄阳城 霸王庄 卧虎沟 洪泽湖 天昌镇 "
                "铁岭观 杏花村")
            .split(' ');
    static const QStringList deeds = QString("夜审奇案 义士结盟 巧设机关 比剑联姻 智擒水寇 三试书生 暗访民情 "
                                             "雪夜救孤 寄柬留刀 群雄聚会 冤情得雪 乔装探路 故人重逢")
                                         .split(' ');
    return QString("第%1回 %2%3")
        .arg(index + 1)
        .arg(places[index % places.size()], deeds[index % deeds.size()]);
}

bool isSerialComic(const Row& book) { return book.number("mediaType") == MediaType::Comic; }

// Of a comic, "wordCnt" is the number of pages.
QJsonObject chapterJson(const Row& serial, qint64 index, const QString& title, const QSet<qint64>& bought) {
    // `index` counts from 0, but the place within an id counts from 1.
    const qint64 id = chapterIdOf(serial.number("id"), index + 1);
    const QJsonObject chapter{{"id", QString::number(id)},
                              {"index", index},
                              {"isFree", int(isFreeChapter(serial, id))},
                              {"isBought", int(bought.contains(id))},
                              {"title", title}};
    if (!isSerialComic(serial)) return chapter;
    const double megabytes = double(comicPagesOfChapter * comicPageBytes) / (1 << 20);
    return joined(chapter, {{"wordCnt", comicPagesOfChapter}, {"resourceSize", megabytes}});
}

// Covers the chapters from `from` up to, but without, `to`; both must lie within `titles`.
QJsonObject volumeJson(const Row& serial, const QStringList& titles, qint64 from, qint64 to,
                       const QSet<qint64>& bought) {
    QJsonArray chapters;
    for (qint64 index = from; index < to; ++index)
        chapters.append(chapterJson(serial, index, titles[index], bought));
    // Goes by the place in the whole book, so a volume that is cut at its start keeps its number:
    // 60 / 50 + 1 is 2.
    const qint64 number = from / chaptersOfVolume + 1;
    return {{"volumeId", QString::number(number)},
            {"title", titles.size() > chaptersOfVolume ? QString("第%1卷").arg(number) : ""},
            {"chapterList", chapters}};
}
}

QStringList chapterTitlesOf(const Row& book) {
    QStringList titles;
    for (const Chapter& chapter : chaptersOf(book.text("work")))
        titles << chapter.title;
    // Nothing is cut off where the text has more chapters than "chapterCnt". A text of 120
    // chapters in a serial of 250 gets 130 invented titles, from index 120 on.
    while (titles.size() < book.number("chapterCnt"))
        titles << (isSerialComic(book) ? comicTitle(book, titles.size()) : madeUpTitle(titles.size()));
    return titles;
}

bool isFreeChapter(const Row& serial, qint64 chapterId) {
    // One chapter in 25 is free, of a comic one in 8, and at least the first: 250 chapters give
    // 10, a comic's 24 give 3. Without a price per chapter all are free.
    const qint64 freeChapters = serial.number("chapterCnt") / (isSerialComic(serial) ? 8 : 25);
    return !serial.flag("priceUnit") || placeOfChapter(chapterId) <= std::max<qint64>(1, freeChapters);
}

STANDIN_SEED(longSerial, books) {
    world.update("books", Books::heroes,
                 {{"chapterCnt", 250}, {"wordCnt", 783'000}, {"lastChapterName", madeUpTitle(249)}});
}

STANDIN_ACTION(getPublishedContents) {
    QJsonArray contents;
    for (const QString& title : chapterTitlesOf(call.row("books", "mediaId")))
        contents.append(QJsonObject{{"name", title}, {"content", ""}});
    return {{"contents", contents}, {"total", contents.size()}};
}

// "end" is one past the last chapter.
STANDIN_ACTION(getAllChapterByMediaId) {
    const Row serial = call.row("books", "mediaId");
    const QStringList titles = chapterTitlesOf(serial);
    QSet<qint64> bought;
    for (const Row& chapter :
         world.rows("SELECT chapterId FROM ownedChapters WHERE userId = ? AND bookId = ?",
                    {call.viewer(), serial.number("id")}))
        bought << chapter.number("chapterId");
    // The cap at the number of titles keeps volumeJson from reading past the list, whatever the
    // request asks for.
    const qint64 end = std::min<qint64>(call.number("end", titles.size()), titles.size());
    QJsonArray volumes;
    for (qint64 from = std::max<qint64>(0, call.number("start", 0)); from < end;) {
        // Ends at the next multiple of 50 or at `end`, so volumes stay aligned wherever the range
        // starts: 30 to 120 becomes 30–50, 50–100 and 100–120.
        const qint64 to = std::min(end, (from / chaptersOfVolume + 1) * chaptersOfVolume);
        volumes.append(volumeJson(serial, titles, from, to, bought));
        from = to;
    }
    // "total" counts the whole book, not the range asked for.
    return {{"contents", volumes}, {"total", titles.size()}, {"isTimeFree", 0}, {"mhType", 0}};
}
}
