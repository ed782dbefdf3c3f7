/*
 * Holds the books of one gift packet, works out which of them the user can still take, and takes
 * the chosen ones. Loading fills books and marks those that the user owns already; receive sends
 * the chosen ids, stores what the server hands over, and then updates the statuses in the same
 * list. The page reads its cells and its button from these statuses, so each change of outcome has
 * to end up there.
 */
#include "app/IM/Gifts/ZQSelectMediaPacketBooksBusiness.h"

#include "app/IM/Notifications.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Neither by a trial, a loan, a membership or a reading plan, nor by some chapters of a serial.
bool isOwnedAlready(const QString& mediaId) {
    const auto row = ZQShelfInterface::eBookFromShelf(mediaId);
    if (row && row->holding().right == Holding::Own && !PlanRight::onlyLends(*row)) return true;
    // The shelf had no lasting copy, so the cloud record decides. It counts unless its ownership
    // has ended, and a book read by chapter counts only when it is held in full.
    const auto held = ZQCloudBooksManager::cloudBookWithBookId(mediaId);
    return held && held->relationType != BookRelation::NoLongerOwned &&
           (held->isFull || !held->isReadByChapter());
}

void putGiftOnShelf(const ZQReceivedBook& gift) {
    const auto book = ZQEBook::buildEbook();
    book->name = gift.title;
    book->bookId = gift.mediaId;
    book->saleId = gift.saleId;
    book->author = gift.authorPenname;
    book->desc = gift.descs;
    book->cover = gift.coverPic;
    book->isReceived = true;
    book->supportFullBuy = gift.isSupportFullBuy != 0;
    book->downloadState = ZQEBook::Paused;
    book->categoryId = ZQShelfInterface::categoryIdForCategory(gift.categorys);
    book->mediaType = QString::number(gift.mediaType);
    book->type = ZQEBook::typeWhenOwned(gift.mediaType, gift.isFull);
    // Serials and other books enter the shelf by different calls, and isSerial goes by the book,
    // so its type and mediaType are filled in first.
    book->isSerial() ? ZQShelfInterface::addNovelBookToBookShelf(*book)
                     : ZQShelfInterface::addBookToBookShelf(*book);
}

QStringList takeGifts(const QList<Ref<ZQReceivedBook>>& gifts, const QString& packetId) {
    QStringList ids;
    for (const auto& gift : gifts) {
        ids << gift->mediaId;
        // Without shelfStatus the gift gets no shelf row here, yet it is still granted full
        // authority and counted among the received ids.
        if (gift->shelfStatus) putGiftOnShelf(*gift);
        ZQReaderPlanManager::sharedReaderPlanManager().grantFullAuthority(gift->mediaId);
    }
    // The notification below takes its cover from the first gift, so an empty answer has to stop
    // here. It also leaves the cloud list unasked and tells nobody of a success.
    if (gifts.isEmpty()) return {};
    const ByHand byHand(false);
    askUntilItWorks([] { return ZQCloudBooksManager::sharedManager().updateCloudBooks(); });
    NotificationCenter::shared().post(
        ReceiveBookSuccessNotification, nullptr,
        {{"cover", gifts.first()->coverPic}, {"count", gifts.size()}, {"packetId", packetId}});
    return ids;
}
}

AsyncTask<> ZQSelectMediaPacketBooksBusiness::loadMediaPacketBooks(const QString& packetId) {
    return askForContent(ZQ50API::getMediaPacketBooks(packetId))
        .then(this, [this](const Ref<ZQMediaPacketBooksRequest>& answer) {
            books = answer->mediaList;
            for (const auto& book : books)
                if (book->status == ZQMediaPacketBook::Available && isOwnedAlready(book->mediaId))
                    book->status = ZQMediaPacketBook::Owned;
        });
}

bool ZQSelectMediaPacketBooksBusiness::hasBooksCanReceive() const {
    return std::ranges::any_of(books,
                               [](const auto& book) { return book->status == ZQMediaPacketBook::Available; });
}

AsyncTask<qsizetype> ZQSelectMediaPacketBooksBusiness::receive(const QStringList& mediaIds,
                                                               const QString& packetId) {
    // The token is remembered when the request is made. If another login is active once the answer
    // comes, the task is cancelled, so the gifts do not land on the wrong user's shelf.
    const auto take = [packetId, token = ZQNetworkParam::token()](const Ref<ZQReceivedBooksRequest>& answer) {
        if (token != ZQNetworkParam::token()) return AsyncTask<QStringList>::cancelled();
        return AsyncTask<QStringList>::withValue(takeGifts(answer->mediaList, packetId));
    };
    return sendOnce(*this, "receive", [&] { return ZQ50API::receiveBooks(mediaIds, packetId); })
        .then(nullptr, take)
        .then(this, [this, mediaIds](const QStringList& received) {
            // An empty answer means that all the chosen books went to others. If 3 were asked for
            // and 2 came, those 2 become Received and the third keeps its status, so it can be
            // tried again.
            if (received.isEmpty()) mark(mediaIds, ZQMediaPacketBook::Gone);
            mark(received, ZQMediaPacketBook::Received);
            return received.size();
        });
}

void ZQSelectMediaPacketBooksBusiness::mark(const QStringList& mediaIds, ZQMediaPacketBook::Status status) {
    for (const auto& book : books)
        if (mediaIds.contains(book->mediaId)) book->status = status;
}

#include "moc_ZQSelectMediaPacketBooksBusiness.cpp"
