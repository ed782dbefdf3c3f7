/*
 * Sells and delivers the chapters of serials, novels as HTML and comics as zipped pictures with a
 * page. A chapter id yields both a book and a place, and serialOfChapter() turns it into a serial,
 * refusing places out of range. Downloads then go through requireChapters(), which passes free and
 * owned chapters and either buys the rest or refuses, before a file is made. The batch queries
 * count with the same unpaidOf(), so the price they show follows the same rule as the one charged.
 */
#include "standin/serials/Serials.h"

#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"
#include "standin/purchases/Purchases.h"
#include "standin/serials/Comics.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"

namespace standin {
namespace {
enum SerialStatus { NotBought = 12004, NothingToBuy = 12005 };

QString chapterFileName(const Row& serial, qint64 place, const QString& suffix) {
    return QString("%1_%2.%3")
        .arg(serial.text("id"))
        .arg(chapterIdOf(serial.number("id"), place))
        .arg(suffix);
}

// What the work's text has of it, and then a storyteller's passages.
QByteArray novelChapter(const Row& serial, qint64 place, const QString& title) {
    // The passages are read once and kept; blank lines between them do not count.
    static const QStringList passages =
        QString::fromUtf8(topicFile("serials/passages.txt")).split('\n', Qt::SkipEmptyParts);
    // value() gives an empty chapter for places beyond the work's text, so such chapters consist
    // of passages alone.
    QStringList paragraphs = chaptersOf(serial.text("work")).value(place - 1).paragraphs;
    // Each chapter goes on where the one before stopped: place 2 takes passages 10 to 19, starting
    // over at the end of the file.
    for (int i = 0; i < 10; ++i)
        paragraphs << passages[((place - 1) * 10 + i) % passages.size()];
    paragraphs << "欲知后事如何，且听下回分解。";
    const QString style = "<style type='text/css'>" + topicFile("books/epub/style.css") + "</style>";
    // The page is delivered as a single file, so the style sheet is put inside it in place of a
    // link to another file.
    return chapterPage({title, paragraphs}).replace(QRegularExpression("<link[^>]*>"), style).toUtf8();
}

// Other functions here index titles by place without a check of their own, so an id from a request
// has to pass through this one first.
Row serialOfChapter(World& world, qint64 chapterId) {
    const Row serial = world.find("books", bookOfChapter(chapterId));
    const qint64 place = placeOfChapter(chapterId);
    if (!serial || place < 1 || place > serial.number("chapterCnt"))
        refuse(Status::NotFound, "没有找到这一章");
    return serial;
}

// Stops at the last chapter even if more are asked for: from place 20 of 24, a count of 10 gives
// five ids. A count of zero or less gives none and is refused, so callers can rely on first() and
// last().
QList<qint64> chaptersFrom(const Row& serial, qint64 firstId, qint64 count) {
    QList<qint64> ids;
    for (qint64 id = firstId; ids.size() < count && placeOfChapter(id) <= serial.number("chapterCnt"); ++id)
        ids << id;
    if (ids.isEmpty()) refuse(Status::BadParameter, "章节范围有误");
    return ids;
}

// The list is a copy, so the caller keeps the full one. The order stays, which makes first() of
// the result the earliest missing chapter in the caller's order.
QList<qint64> unpaidOf(Call& call, const Row& serial, QList<qint64> chapters) {
    chapters.removeIf([&](qint64 id) {
        return isFreeChapter(serial, id) || ownsChapter(call.world, call.viewer(), serial.number("id"), id);
    });
    return chapters;
}

QString titleOfChapter(const Row& serial, qint64 id) {
    return chapterTitlesOf(serial)[placeOfChapter(id) - 1];
}

// The "wordCnt" is the mean length of a chapter, not that of this one: 600 words in 3 chapters
// give 200. The division needs a "chapterCnt" above zero, which serialOfChapter() has ensured.
QJsonObject buyInfoJson(Call& call, const Row& serial, qint64 chapterId) {
    const Bells bells = bellsOf(call.world, call.viewer());
    return {{"custId", QString::number(call.viewer())},
            {"mediaId", serial["id"]},
            {"saleId", serial["id"]},
            {"saleName", serial["title"]},
            {"salePrice", priceFor(call.world, call.viewer(), serial)},
            {"isSupportFullBuy", serial["isSoldWhole"]},
            {"chapterTitle", titleOfChapter(serial, chapterId)},
            {"chapterPrice", chapterPrice(serial)},
            {"mainBalanceIOS", bells.gold},
            {"subBalanceIOS", bells.silver},
            {"wordCnt", serial.number("wordCnt") / serial.number("chapterCnt")},
            {"mediaWordCnt", serial["wordCnt"]}};
}

// Buys what is missing when "autoBuy" says so and the bells suffice; else it refuses, and names the price.
void requireChapters(Call& call, const Row& serial, const QList<qint64>& chapters) {
    const QList<qint64> unpaid = unpaidOf(call, serial, chapters);
    if (unpaid.isEmpty()) return;
    const bool buys = call.number("autoBuy", 0);
    // The price covers only the missing chapters, so a range that is partly free or owned costs
    // less.
    const qint64 price = unpaid.size() * chapterPrice(serial);
    // A request without a "price" is compared with the actual one and so passes; one that names a
    // price must name this total.
    if (buys) refuseOtherPrice(call.number("price", price), price);
    if (buys && bellsOf(call.world, call.viewer()).total() >= price) return buyChapters(call, serial, unpaid);
    // Without "autoBuy" the answer is NotBought even if the bells would suffice. The details
    // describe the first missing chapter, while the check above concerns the sum of them.
    refuse(buys ? int(Status::TooFewBells) : NotBought, buys ? "铃铛余额不足" : "本章需要购买",
           {{"buyInfo", buyInfoJson(call, serial, unpaid.first())}});
}

// Owned chapters count as free here: of ten chapters with three free and two owned, five are
// "free" and five need buying. Indexes start at 0, places at 1, and the list must not be empty.
QJsonObject batchJson(Call& call, const Row& serial, const QList<qint64>& chapters) {
    const qint64 unpaid = unpaidOf(call, serial, chapters).size();
    return joined(accountJson(call.world, call.user()),
                  {{"freeChapterCount", chapters.size() - unpaid},
                   {"needBuyChapterCount", unpaid},
                   {"needPay", unpaid * chapterPrice(serial)},
                   {"startChapterId", chapters.first()},
                   {"startChapterTitle", titleOfChapter(serial, chapters.first())},
                   {"startIndex", placeOfChapter(chapters.first()) - 1},
                   {"endChapterId", chapters.last()},
                   {"endChapterTitle", titleOfChapter(serial, chapters.last())},
                   {"endIndex", placeOfChapter(chapters.last()) - 1}});
}

ZipEntry chapterFile(const Row& serial, qint64 place, const QString& title) {
    const QByteArray page = chapterFileName(serial, place, "html").toUtf8();
    // A novel needs only its page. A comic's page refers to its pictures by bare name, so both go
    // into one archive, side by side.
    if (!hasComic(serial)) return {page, novelChapter(serial, place, title)};
    const QList<ZipEntry> files = comicPictures(serial, int(place), title)
                                  << ZipEntry{page, comicChapterPage(int(place))};
    return {chapterFileName(serial, place, "zip").toUtf8(), zipOf(files)};
}
}

// Both places are included and must lie within the titles. The titles are fetched once for the
// whole range.
QByteArray chapterArchive(const Row& serial, qint64 firstPlace, qint64 lastPlace) {
    const QStringList titles = chapterTitlesOf(serial);
    QList<ZipEntry> files;
    for (qint64 place = firstPlace; place <= lastPlace; ++place)
        files << chapterFile(serial, place, titles[place - 1]);
    return zipOf(files);
}

STANDIN_SEED(serialsAndComics, longSerial, ownedBooks) {
    // Index 23 is the 24th chapter, so the name of the last chapter agrees with the new count.
    const Row mountains = world.get("books", Books::mountains);
    world.update("books", Books::mountains,
                 {{"chapterCnt", 24}, {"lastChapterName", comicTitle(mountains, 23)}});

    // Author, category, publisher and dates are copied from the row of mountains; without that row
    // the SELECT would yield nothing and no book would be added.
    world.run(
        "INSERT INTO books (id, mediaType, work, title, subTitle, authorId, author, authorIntroduction, "
        "categoryId, category, descs, recommandWords, publisher, publishDate, isbn, price, listPrice, "
        "score, clickCnt, sales, wordCnt, chapterCnt, lastChapterName, lastChapterDate, isFinished, "
        "isSoldWhole, canBorrow, created) "
        "SELECT ?, ?, 'jingwei', '精卫填海', '彩色漫画', authorId, author, authorIntroduction, categoryId, "
        "category, '小小的鸟儿，要填平无边的大海。', '一个关于不肯放弃的古老故事。', publisher, publishDate, "
        "'9790190067137', 199, 199, 4, 820, 101, 600, 3, '第3话 衔木填海', lastChapterDate, 1, 1, 0, created "
        "FROM books WHERE id = ?",
        {Books::jingwei, int(MediaType::EBook), Books::mountains});
    giveBook(world, People::su, Books::jingwei);
    // One chapter is owned without the book, so that ownership by chapter has an example too.
    world.insert(
        "ownedChapters",
        {{"userId", People::su}, {"bookId", Books::heroes}, {"chapterId", chapterIdOf(Books::heroes, 100)}});
}

STANDIN_ACTION(getTimeFreeInfo) {
    const Row serial = call.row("books", "mediaId");
    return {{"isTimeFree", 0},
            {"isFull", int(ownsBook(world, call.viewer(), serial.number("id")))},
            {"isSupportFullBuy", serial["isSoldWhole"]}};
}

STANDIN_DOWNLOAD(downloadMedia) {
    const qint64 id = call.number("chapterId"), place = placeOfChapter(id);
    const Row serial = serialOfChapter(world, id);
    // Has to come before the file is made: it either settles the payment or refuses the request.
    requireChapters(call, serial, {id});
    const ZipEntry file = chapterFile(serial, place, titleOfChapter(serial, id));
    return answerWithDownload(file.content, file.name, call.request);
}

STANDIN_DOWNLOAD(downloadMediaBatch) {
    const qint64 first = call.number("startChapterId");
    const Row serial = serialOfChapter(world, first);
    // Both ends belong to the range, hence the + 1. An end beyond the last chapter is cut off; one
    // before the start gives a count below 1 and is refused.
    const QList<qint64> chapters = chaptersFrom(serial, first, call.number("endChapterId") - first + 1);
    requireChapters(call, serial, chapters);
    return answerWithDownload(chapterArchive(serial, placeOfChapter(first), placeOfChapter(chapters.last())),
                              serial.text("id") + ".zip", call.request);
}

STANDIN_ACTION(getNeedBuyChapterCount) {
    const qint64 first = call.number("chapterId");
    const qint64 left = serialOfChapter(world, first).number("chapterCnt") - placeOfChapter(first) + 1;
    QJsonArray counts;
    // Offers the round numbers below what is left, and then the rest itself: 24 chapters left give
    // 10, 20 and 24, while 10 left give only 10.
    for (const int count : {10, 20, 50, 100})
        if (count < left) counts << count;
    return {{"chapterCountList", counts << left}};
}

STANDIN_ACTION(getBatchBuyInfo) {
    const qint64 first = call.number("chapterId");
    const Row serial = serialOfChapter(world, first);
    return batchJson(call, serial, chaptersFrom(serial, first, call.number("chapterCount")));
}

STANDIN_ACTION(getBatchBuyInfoForCartoon) {
    // These ids may have gaps between them, unlike the range in getBatchBuyInfo. The first one
    // decides the book, and each is checked for its range and for belonging to that book.
    const QList<qint64> chapters = call.numbers("chapterIds", '_');
    const Row serial = serialOfChapter(world, chapters.value(0));
    for (const qint64 id : chapters)
        if (serialOfChapter(world, id).number("id") != serial.number("id"))
            refuse(Status::BadParameter, "章节不属于同一本书");
    // Refusing when nothing is unpaid also means that batchJson() gets at least one chapter.
    if (unpaidOf(call, serial, chapters).isEmpty()) refuse(NothingToBuy, "所选章节均已购买");
    return batchJson(call, serial, chapters);
}
}
