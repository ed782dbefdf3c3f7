/*
 * Arranges the last read books for the home header and runs the chain of reward offers.
 * receiveActivityBell takes the newest waiting push from the database and hands it to
 * popupControllerWithPushModel, whose offer carries receiveBellWithModel as its action. The claim
 * starts the next round itself: an answer leads back to receiveActivityBell, a failure back to the
 * popup with the same push.
 */
#include "app/Home/HomeBusiness.h"

#include "app/Common/Owner.h"
#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

HomeBusiness& HomeBusiness::shareInstance() {
    static HomeBusiness* const shared = ::new HomeBusiness;
    return *shared;
}

void HomeBusiness::loadHomeHeaderInfo() {
    constexpr int mostBooks = 20;
    QList<Ref<ZQEBook>> books;
    // Books go to the front and to the end in turn: A to E, in the order received, end as E C A B
    // D, with A at index 2.
    for (const Ref<ZQEBook>& book : ZQShelfInterface::lastReadBooks(false, mostBooks))
        books.insert(books.size() % 2 ? books.size() : 0, book);
    setHeaderModel(books.isEmpty() ? QVariant() : QVariant::fromValue(books));
}

QString HomeBusiness::homeTimeProcess(const QString& time) {
    const QDateTime date = convertStringToDate(time);
    return date.isValid() ? ZQ50Formater::dateStringWithDate(date) : QString();
}

QDateTime HomeBusiness::convertStringToDate(const QString& time) {
    const QDateTime date = QDateTime::fromString(time, "yyyy-MM-dd HH:mm");
    // The slashed form is tried second; text that fits neither, such as one with seconds, gives an
    // invalid date.
    return date.isValid() ? date : QDateTime::fromString(time, "yyyy/MM/dd HH:mm");
}

void HomeBusiness::receiveActivityBell(bool isTapped) {
    const Where waiting("type ='activity' and isProcess =0 and owner in (?, '')", Owner::current());
    const auto push = messageDatabase().searchSingle<ZQPushModel>(waiting, "timestamp desc");
    if (!push) return;
    popupControllerWithPushModel(push, isTapped);
    // The query asks for isProcess = 0, so without this mark the next round would find the same
    // push again.
    push->isProcess = true; // it stays known for when the letter comes again
    updateRecord(*push);
    RewardClaim::setOffered(push->column_msgId, false);
}

void HomeBusiness::popupControllerWithPushModel(const Ref<ZQPushModel>& push, bool isTapped) {
    const auto offer = [push] {
        return ReceiveBellView::offer(push, [push] { return receiveBellWithModel(push); });
    };
    isTapped ? askAtOnce(offer) : askInTurn(offer);
}

AsyncTask<> HomeBusiness::receiveBellWithModel(const Ref<ZQPushModel>& push) {
    constexpr double pauseBetweenOffers = 2;
    const auto claim = RewardClaim::send(push->column_msgId);
    claim.then(nullptr, [](const RawAnswer& answer) {
        ZQHUD::alertWithMessage(answer.isAccepted() ? "领取成功" : "领取失败");
        mainQueueAfter(pauseBetweenOffers, nullptr, [] { receiveActivityBell(); });
    });
    // The push is already marked as processed and the query would pass over it, so the closure
    // keeps it for the next offer. A cancelled claim ends the chain.
    claim.continueWithError(nullptr, [push](const auto& failed) {
        if (failed.isCancelled()) return;
        mainQueueAfter(pauseBetweenOffers, nullptr, [push] { popupControllerWithPushModel(push); });
    });
    return claim.withoutValue();
}

#include "moc_HomeBusiness.cpp"
