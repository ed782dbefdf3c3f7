/*
 * Fetches the books of the subscription as a decoded list or as JSON text. Both ways end in
 * takeList, which writes the ends to the shelf and then publishes the list. The way by text also
 * keeps that text on disk, where the static reader finds it again without a request. Returning a
 * book publishes its own answer and leaves list and copy alone.
 */
#include "app/Services/Library/Monthly/ZQMonthlyPaymentBusiness.h"

#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QJsonDocument>

AsyncTask<> ZQMonthlyPaymentBusiness::loadGetUserChannelBookListWithProductIds(const QString& productIds) {
    return askForContent(ZQ50API::loadGetUserChannelBookListWithProductIds(productIds))
        .then(this, [this](const ZQ50API::MonthlyBooks& list) { takeList(list); });
}

AsyncTask<> ZQMonthlyPaymentBusiness::loadGetUserChannelBookListJSON() {
    const auto take = [this](const QString& text) {
        // Decoding comes before writing: a text that doesn't decode leaves the earlier copy and
        // the published list as they were.
        const auto list = ZQ50API::loadGetUserChannelBookListWithJSONData(text.toUtf8());
        if (!list.succeeded()) return list.withoutValue();
        Files::writeWithoutWaiting(localMonthlyPaymentJSONFilePath(), text.toUtf8());
        setError({});
        takeList(list.result());
        return list.withoutValue();
    };
    return ask(ZQ50API::loadGetUserChannelBookListJSON(), "list")
        .then(this, take)
        .continueWithError(this, [this](const AsyncTask<>& failed) {
            if (failed.error()) setError(failed.takeError());
        });
}

void ZQMonthlyPaymentBusiness::takeList(const ZQ50API::MonthlyBooks& list) {
    for (const auto& book : std::as_const(list->mediaList))
        ZQDatabaseManager::updateMonthlyPamentBookEndTime(book->mediaId, book->monthlyEndTime);
    // Set last, so that an observer who looks at the shelf finds the new ends there.
    setBookListRequest(list);
}

AsyncTask<> ZQMonthlyPaymentBusiness::returnChannelBookWithProductId(const QString& productId,
                                                                     const QString& cId) {
    // The continuation isn't bound to this object, which may be gone when the answer comes; hence
    // the guarded pointer.
    return ZQ50API::returnChannelBookWithProductId(productId, cId)
        .then(nullptr, [self = QPointer(this)](const Ref<ZQ50Request>& answer) {
            if (self) self->setReturnBookRequest(answer);
        });
}

// Not through ZQAPI, which would take the copy's old time for the server's.
ZQ50API::MonthlyBooks ZQMonthlyPaymentBusiness::loadGetUserChannelBookListByLocalJSON() {
    // A missing file reads as empty bytes, which parse to a null document, so it fails like a
    // broken one.
    const QByteArray text = Files::read(localMonthlyPaymentJSONFilePath()).value_or(QByteArray());
    const RawAnswer copy(QJsonDocument::fromJson(text).toVariant());
    return copy.isAccepted() ? copy.decoded<MonthlyPaymentBorrowedBookRequest>().result() : nullptr;
}

QString ZQMonthlyPaymentBusiness::localMonthlyPaymentJSONFilePath() {
    return Sandbox::caches() + "/MonthlyPayment.json";
}

#include "moc_ZQMonthlyPaymentBusiness.cpp"
