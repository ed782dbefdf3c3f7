/*
 * Turns the server's answer into one flat list of rows, with volume headings among the chapters,
 * and works out where a chapter's file lies on the device. load() asks, builds the rows and caches
 * them; known() gives back the cached ones, and continued() fits a newer list onto outlines
 * already in use. A row without a chapterId is a heading, which readable() drops.
 */
#include "app/Reader/Serial/SerialChapters.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Category/NSString/PlainName.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ZQAPI.h"

#include <QDir>

#include <algorithm>

namespace {

// A number comes as a double, whose own text may have an exponent.
QString idText(const QVariant& id) {
    return id.typeId() == QMetaType::Double ? QString::number(id.toLongLong()) : id.toString();
}

// Book b1 with chapter 3 gives b1_3.html; a range from 3 to 7 gives b1_3_7.zip.
QString fileName(const ZQEBook& book, const QStringList& chapterIds, const QString& suffix) {
    return book.bookId + '_' + chapterIds.join('_') + '.' + suffix;
}

// Flattens the volumes and numbers the rows in two ways: chapterIndex counts headings too,
// outlineIndex only chapters. A first volume with a title and two chapters gets chapterIndex 0, 1,
// 2 and outlineIndex 0, 0, 1, so a heading shares the number of the chapter after it.
class RowBuilder {
public:
    RowBuilder(bool isTimeFree, bool isCartoon) : isTimeFree(isTimeFree), isCartoon(isCartoon) {}

    SerialChapters::List rows;

    void addVolume(const QVariantMap& volume) {
        // The pointer holds while rows grows, since the list keeps references and the outline
        // itself doesn't move.
        const ZQOutline* heading = volume["title"].toString().isEmpty() ? nullptr : &addHeading(volume);
        for (const QVariant& chapter : volume["chapterList"].toList())
            addChapter(chapter.toMap(), volume, heading);
    }

private:
    ZQOutline& addRow(const QVariantMap& volume, const QString& title) {
        const auto row = make<ZQOutline>();
        row->outlineIndex = chapters;
        row->chapterIndex = int(rows.size());
        row->volumeId = idText(volume["volumeId"]);
        row->text = title;
        row->isTimeFree = isTimeFree;
        rows << row;
        return *row;
    }

    ZQOutline& addHeading(const QVariantMap& volume) {
        ZQOutline& row = addRow(volume, volume["title"].toString());
        row.isFree = true;
        return row;
    }

    void addChapter(const QVariantMap& chapter, const QVariantMap& volume, const ZQOutline* heading) {
        const QString id = idText(chapter["id"]);
        // The id becomes part of a file name, so one that isPlainName() turns down is dropped
        // before it takes a row or a number.
        if (!isPlainName(id)) return;
        ZQOutline& row = addRow(volume, chapter["title"].toString());
        // Counted after addRow(), which gives the chapter the number of those before it.
        ++chapters;
        row.chapterId = id;
        row.isFree = chapter["isFree"].toBool();
        row.isBought = chapter["isBought"].toBool();
        row.level = heading ? 1 : 0;
        // 0 is also the index of the first row, so it is level 0 that tells of a missing heading.
        row.parentIndex = heading ? heading->chapterIndex : 0;
        if (!isCartoon) return;
        row.resourceSize = chapter["resourceSize"].toFloat();
        // For a comic wordCnt is taken as the number of pages.
        row.pageCount = chapter["wordCnt"].toInt();
    }

    const bool isTimeFree, isCartoon;
    int chapters = 0;
};

AsyncTask<SerialChapters::List> takeChapterList(ZQReadBook& book, const AsyncTask<QVariant>& request) {
    using namespace SerialChapters;
    const RawAnswer answer(request.result());
    if (answer.data.contains("mhType")) book.mhType = answer.data["mhType"].toLongLong();
    const List rows = rowsOfAnswer(answer.data, book.isOriginalComic());
    // A failed request, a refusal and a list without chapters all end here. The request's own
    // error goes first, then the server's message, and the stock text where the answer was
    // accepted. Nothing is cached, so the list known before stays.
    if (readable(rows).isEmpty()) {
        const QString why = answer.isAccepted() ? "暂时无法阅读，稍后重试" : answer.message;
        return AsyncTask<List>::withError(request.error() ? request.takeError()
                                                          : Error{ZQAPI::domain, -1, why});
    }
    ZQChapterCacheManager::cacheChapterList(rows, book.bookId);
    return AsyncTask<List>::withValue(rows);
}

}

SerialChapters::List SerialChapters::known(const ZQEBook& book) {
    const List rows = ZQChapterCacheManager::cachedChapterListForBook(book.bookId);
    // Headings alone count as no list.
    return readable(rows).isEmpty() ? List() : rows;
}

AsyncTask<SerialChapters::List> SerialChapters::load(const Ref<ZQReadBook>& book) {
    return ZQAPI::get<QVariant>("getAllChapterByMediaId", {{"mediaId", book->bookId}})
        .continueWith(nullptr,
                      [book](const AsyncTask<QVariant>& request) { return takeChapterList(*book, request); });
}

SerialChapters::List SerialChapters::continued(const List& older, const List& newer) {
    const List had = readable(older);
    const auto idOf = [](const Ref<ZQOutline>& chapter) { return chapter->chapterId; };
    // The older chapters must open the newer list in the same order: 1, 2 is continued by 1, 2, 3
    // but not by 1, 3. That case gives an empty list and leaves the older outlines untouched.
    if (!std::ranges::equal(had, readable(newer).mid(0, had.size()), {}, idOf, idOf)) return {};
    List rows = newer;
    for (Ref<ZQOutline>& row : rows) {
        // outlineIndex counts chapters only and so is the position in had as well. Past its end
        // value() gives null, and the new row is kept.
        const Ref<ZQOutline> record = row->chapterId.isEmpty() ? nullptr : had.value(row->outlineIndex);
        if (!record) continue;
        // The new values go into the old object, so that whoever holds it sees them and what is
        // attached to it, such as an offer, stays. documentPath isn't among them and keeps its
        // value.
        for (const char* key : {"text", "level", "chapterIndex", "parentIndex", "volumeId", "isFree",
                                "isTimeFree", "isBought", "resourceSize"})
            record->setProperty(key, row->property(key));
        row = record;
    }
    return rows;
}

SerialChapters::List SerialChapters::rowsOfAnswer(const QVariantMap& data, bool isCartoon) {
    RowBuilder builder(data["isTimeFree"].toBool(), isCartoon);
    for (const QVariant& volume : data["contents"].toList())
        builder.addVolume(volume.toMap());
    return builder.rows;
}

SerialChapters::List SerialChapters::readable(const List& rows) {
    // The list is a copy, but its outlines are the same objects.
    List chapters = rows;
    chapters.removeIf([](const Ref<ZQOutline>& row) { return row->chapterId.isEmpty(); });
    return chapters;
}

// A comic's lies in its chapter's archive.
bool SerialChapters::isHere(const ZQOutline& chapter) {
    // For a/b.zip:b.html the search gives 3 and the end is 7, which cuts the path to a/b.zip.
    // Without an archive it gives -1, the end is 3, and the path is tested whole.
    const qsizetype archiveEnd = chapter.documentPath.lastIndexOf(".zip:") + 4;
    return QFileInfo::exists(archiveEnd < 4 ? chapter.documentPath : chapter.documentPath.left(archiveEnd));
}

bool SerialChapters::takeForComic(const ZQOutline& chapter) {
    QFile file(chapter.documentPath);
    // These four bytes open a zip archive, so the file holds one whatever its suffix says.
    if (!file.open(QFile::ReadOnly) || file.read(4) != "PK\x03\x04") return false;
    // One such file speaks for its folder: the other .html files there are renamed without a look
    // inside, b1_3.html to b1_3.zip.
    for (const QFileInfo& archive :
         QFileInfo(chapter.documentPath).dir().entryInfoList({"*.html"}, QDir::Files)) {
        const QString name = archive.path() + '/' + archive.completeBaseName() + ".zip";
        if (!QFile::rename(archive.filePath(), name))
            QFile::remove(archive.filePath()); // it is there already
    }
    // The chapter's path still has the old name; locate() finds nothing there and sets the new
    // one.
    return true;
}

void SerialChapters::showFailure(const Error& error, const Context& reader, const Block& close) {
    askInAlert(reader, error.message.isEmpty() ? "暂时无法阅读，稍后重试" : "下载书籍错误", error.message,
               {{"确定", close}});
}

AsyncTask<bool> SerialChapters::loadFlags(const Ref<ZQReadBook>& book) {
    return ZQAPI::get<QVariant>("getTimeFreeInfo", {{"mediaId", book->bookId}})
        .then(nullptr, [book, wasWhole = book->holding().isWhole()](const QVariant& json) {
            const QVariantMap flags = RawAnswer(json).data;
            // Without flags the book stays as it is, as a missing isFull would otherwise read as
            // false.
            if (flags.isEmpty()) return AsyncTask<bool>::cancelled();
            const bool isFull = flags["isFull"].toBool();
            // What is whole here, and no plan has brought, may be another user's of this phone.
            if (isFull || (wasWhole && !book->isReadPlanTraining))
                book->type = ZQEBook::typeWhenOwned(MediaType::Serial, isFull);
            if (isFull) book->userId = UserInfo::sharedInstance().userPubId;
            book->supportFullBuy = flags["isSupportFullBuy"].toBool();
            return AsyncTask<bool>::withValue(isFull);
        });
}

void SerialChapters::locate(const ZQEBook& book, ZQOutline& chapter, bool isComic) {
    // A path that already leads to a file is kept.
    if (isHere(chapter)) return;
    chapter.documentPath = filePath(book, {chapter.chapterId}, isComic ? "zip" : "html");
    // Makes the form that isHere() takes apart, ending in b1_3.zip:b1_3.html.
    if (isComic) chapter.documentPath += ':' + fileName(book, {chapter.chapterId}, "html");
}

QString SerialChapters::filePath(const ZQEBook& book, const QStringList& chapterIds, const QString& suffix) {
    const QString name = '/' + fileName(book, chapterIds, suffix);
    const QString own = ZQBookFileManager::chapterFolderOfBook(book.bookId) + name,
                  forAll = ZQBookFileManager::folderOfChaptersForAll(book.bookId) + name;
    // The book's own folder wins where both have the file, and also where neither has, so that the
    // path of a new download lies there.
    return !QFileInfo::exists(own) && QFileInfo::exists(forAll) ? forAll : own;
}
