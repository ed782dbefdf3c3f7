/*
 * Downloads a serial's chapters, buying them where a price is given, and keeps the server's offer
 * attached to a chapter it refused. Single chapters and ranges both go through downloadOnce(),
 * where callers with the same key share a running download. forReader() asks without a price
 * first, and with one only if the offer passes the terms that letBuyByItself() has saved. A range
 * comes as one archive and is unpacked in the background.
 */
#include "app/Reader/Serial/ChapterFetch.h"

#include "app/Common/Owner.h"
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Serial/SerialChapters.h"
#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

#include <QFileInfo>

namespace {

const char* const kBuyInfoKey = "kBuyInfoKey";

QString agreedOffersKey() { return Owner::key("agreedChapterPrices"); } // by the book's id

// Novels are sold by the thousand words, comics by the chapter.
quint64 pricedLength(const ZQEBook& book, const ZQChapterBuyInfo& offer) {
    // At least 1, so that an offer without a word count still leaves isAgreed() a length to divide
    // by.
    return book.isOriginalComic() ? 1 : std::max<quint64>(1, offer.wordCnt);
}

bool isAgreed(const ZQEBook& book, const ZQChapterBuyInfo& offer) {
    const QVariantMap agreed = UserDefaults::standard().dictionary(agreedOffersKey())[book.bookId].toMap();
    const quint64 price = agreed["price"].toULongLong(), length = agreed["length"].toULongLong();
    // Nothing has been agreed for this book, and the division below needs a length.
    if (length == 0) return false;
    // Adding length - 1 before dividing rounds up: 10 agreed for a length of 3 makes a length of 5
    // cost (50 + 2) / 3 = 17.
    const quint64 priceOfLength = (price * pricedLength(book, offer) + length - 1) / length; // rounded up
    // A shorter chapter may still cost the whole agreed price. With 10 agreed for 3, a length of 9
    // would come to 30, but the limit stays at 20.
    return offer.chapterPrice <= std::clamp(priceOfLength, price, 2 * price);
}

using StartDownload = std::function<bool(const ZQDownloadManager::Completion&)>;

// A download that may have been refused is no answer for one who buys: that one asks again behind it.
AsyncTask<ChapterDownload> downloadOnce(const QString& key, ChapterFetch::Price price,
                                        const StartDownload& start) {
    static QHash<QString, AsyncTask<ChapterDownload>> running;
    AsyncTask<ChapterDownload> task;
    const bool hasStarted = start([key, task](const ChapterDownload& download) mutable {
        // Taken out before the task completes, so that a continuation which asks again starts a
        // new download. The comparison spares an entry that belongs to another task.
        if (running.value(key) == task) running.remove(key);
        task.complete(download);
    });
    if (hasStarted) return running[key] = task;
    // start() has turned the request down and no download with this key is under way here, so
    // there is nothing to wait for.
    if (!running.contains(key)) return AsyncTask<ChapterDownload>::cancelled();
    // A caller with a price goes through the whole function again after an offer, so of two such
    // callers the first starts the purchase and the second waits for it. Without a price, or
    // without an offer, the earlier result serves as the answer.
    return running[key].then(nullptr, [=](const ChapterDownload& earlier) {
        return price && !earlier.buyInfo.isEmpty() ? downloadOnce(key, price, start)
                                                   : AsyncTask<ChapterDownload>::withValue(earlier);
    });
}

// downloadOnce() completes with a value even when the download failed, so that the offer gets
// through to fetchOneChapter(). Only here does the failure become the task's error.
AsyncTask<> outcomeOf(const ChapterDownload& download) {
    return download.success ? AsyncTask<>::withValue({}) : AsyncTask<>::withError(download.error);
}

AsyncTask<> fetchOneChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter,
                            ChapterFetch::Price price, const StartDownload& start) {
    // The key leaves out the price, so a purchase and a plain request for one chapter meet in the
    // same entry.
    return downloadOnce(book->bookId + '_' + chapter->chapterId, price, start)
        .then(nullptr, [book, chapter, price](const ChapterDownload& download) {
            const auto info = download.buyInfo.isEmpty()
                                  ? nullptr
                                  : ZQModel::modelWithDictionary<ZQChapterBuyInfo>(download.buyInfo);
            if (info) book->supportFullBuy = info->isSupportFullBuy;
            // An offer is stored and a success without one clears the old; any other failure
            // leaves the earlier offer standing.
            if (info || download.success) setBuyInfo(*chapter, info);
            // Success without a price doesn't show that anything was bought.
            if (price && download.success) chapter->isBought = true;
            return outcomeOf(download);
        });
}

AsyncTask<> unpackChapters(const QString& archive, const QString& folder) {
    const auto unpack = [archive, folder] {
        const bool isWhole = unpackArchive(archive, folder);
        // Removed whether or not it could be unpacked, so that no broken archive stays behind.
        QFile::remove(archive);
        return isWhole ? AsyncTask<>::withValue({})
                       : AsyncTask<>::withError({"ZQReaderDomain", -1, "章节文件已损坏，请重新下载"});
    };
    // The files are written away from the main thread, while the outcome comes back on it.
    return AsyncTask<>::on(Queue::background(), unpack).onMainThread();
}

}

Ref<ZQChapterBuyInfo> buyInfo(const ZQOutline& chapter) {
    return chapter.attached(kBuyInfoKey).value<Ref<ZQChapterBuyInfo>>();
}

void setBuyInfo(ZQOutline& chapter, const Ref<ZQChapterBuyInfo>& info) {
    chapter.attach(kBuyInfoKey, QVariant::fromValue(info));
}

bool isRefused(const ZQEBook& book, const ZQOutline& chapter) {
    return buyInfo(chapter) && !book.holding().isWhole();
}

AsyncTask<> ChapterFetch::novelChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, Price price) {
    return fetchOneChapter(book, chapter, price, [=](const ZQDownloadManager::Completion& completion) {
        return ZQDownloadManager::defaultManager().downloadNovelChapterWithBook(book, chapter->chapterId,
                                                                                price, completion);
    });
}

AsyncTask<> ChapterFetch::cartoonChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, Price price,
                                         const Progress& progress) {
    return fetchOneChapter(book, chapter, price, [=](const ZQDownloadManager::Completion& completion) {
        return ZQDownloadManager::defaultManager().downloadCartoonChapterWithBook(
            book, chapter->chapterId, price, completion, progress);
    });
}

bool ChapterFetch::buysByItself(const ZQEBook& book) { return book.autoBuy && ZQGlobal::isAutoBuyEnabled(); }

void ChapterFetch::letBuyByItself(ZQEBook& book, const ZQChapterBuyInfo& offer) {
    book.autoBuy = true;
    // buysByItself() needs the user's setting as well as the book's own flag.
    ZQGlobal::setIsAutoBuyEnabled(true);
    QVariantMap offers = UserDefaults::standard().dictionary(agreedOffersKey());
    // The price is kept with its length because isAgreed() scales one by the other. A new yes
    // replaces the book's earlier terms.
    offers[book.bookId] = QVariantMap{{"price", offer.chapterPrice}, {"length", pricedLength(book, offer)}};
    UserDefaults::standard().set(agreedOffersKey(), offers);
}

AsyncTask<> ChapterFetch::forReader(const Context& reader, const Ref<ZQEBook>& book,
                                    const Ref<ZQOutline>& chapter,
                                    const std::function<AsyncTask<>(Price price)>& fetch,
                                    const std::function<bool()>& isAwaited) {
    return fetch({}).continueWithError(reader, [=](const AsyncTask<>& refused) {
        // Read only after the refusal, since the fetch may just have attached a new offer.
        const Ref<ZQChapterBuyInfo> offer = buyInfo(*chapter);
        // isAwaited() is asked last, right before buying, because the reader may have turned
        // elsewhere during the first try.
        const bool buys = offer && buysByItself(*book) && isAgreed(*book, *offer) && isAwaited();
        // If this second try fails too, its error is the final outcome; there is no third one.
        return buys ? fetch(offer->chapterPrice) : refused;
    });
}

AsyncTask<> ChapterFetch::novelChapters(const Ref<ZQEBook>& book, const QString& firstId,
                                        const QString& lastId, Price price) {
    const QString archive = SerialChapters::filePath(*book, {firstId, lastId}, "zip");
    const auto start = [=](const ZQDownloadManager::Completion& completion) {
        return ZQDownloadManager::defaultManager().downloadBatchNovelChapterWithBook(book, firstId, lastId,
                                                                                     price, completion);
    };
    // The price travels inside start() and is left out here on purpose of sharing: with it, a
    // second caller would ask again after an offer, and without it he takes the first one's
    // outcome.
    return downloadOnce(archive, {}, start).then(nullptr, [=](const ChapterDownload& download) {
        announceOtherPrice(download.error, *book);
        return download.success ? unpackChapters(archive, QFileInfo(archive).path()) : outcomeOf(download);
    });
}

void ChapterFetch::announceOtherPrice(const Error& refusal, const ZQEBook& book) {
    // Only a changed price makes the shown offers stale, so other errors post nothing.
    if (refusal.code == Refusal::PriceChanged)
        NotificationCenter::shared().post(OfferOutdatedNotification, nullptr,
                                          {{"bookIDs", QStringList{book.bookId}}});
}

void ChapterFetch::cancelAll(const ZQEBook& book) {
    ZQDownloadManager::defaultManager().pauseDownloadWithCartoonBookId(book.bookId);
}
