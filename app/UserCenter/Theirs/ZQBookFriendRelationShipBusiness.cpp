/*
 * Names the relation to one other reader for a button, and turns it round on request. The new
 * relation is worked out locally from the old one and set only after the server has accepted the
 * change, so the button never runs ahead of a request that may fail.
 */
#include "app/UserCenter/Theirs/ZQBookFriendRelationShipBusiness.h"

#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"

QString ZQBookFriendRelationShipBusiness::buttonTitle() const {
    if (!isFollowing()) return "加书友";
    if (relationShip() == RelationShip::Followed) return "已关注";
    return relationShip() == RelationShip::Mutual ? "已互粉" : QString();
}

void ZQBookFriendRelationShipBusiness::addOrCancelBookFriendWithFriendPubId(const QString& pubId) {
    // Words, action and resulting relation are all fixed before sending, so they still fit
    // together if the relation changes meanwhile.
    const QString deed = isFollowing() ? "取消关注" : "添加关注";
    const QString action = isFollowing() ? ZQ50API::cancelBookFriend : ZQ50API::addBookFriend;
    const qint64 after = ZQBookFriendBusiness::relationAfterAction(relationShip());
    const auto sending = sendOnce(
        *this, "relation", [&] { return ZQ50API::addOrCancelBookFriendWithTheirPubId(pubId, action); });
    keepWhile(this, sending).continueWith(this, [=, this](const AsyncTask<Ref<ZQ50Request>>& change) {
        if (change.isCancelled()) return;
        if (change.succeeded()) setRelationShip(after);
        // The message that came with the error goes first; a general one naming the deed stands in
        // when it is empty.
        const QString reason =
            change.error().message.isEmpty() ? deed + "失败，请重试" : change.takeError().message;
        ZQHUD::alertWithMessage(change.succeeded() ? deed + "成功" : reason);
    });
}

#include "moc_ZQBookFriendRelationShipBusiness.cpp"
