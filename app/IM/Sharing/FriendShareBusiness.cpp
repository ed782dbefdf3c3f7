/*
 * Loads the book friends, filters them by nickname and puts a share into the chat with one of
 * them. A share first passes through prepare, which uploads its picture if it has one, and then
 * through send, which turns content and comment into chat rows. Both are static and work on
 * copies, so they need neither the business nor its page to stay.
 */
#include "app/IM/Sharing/FriendShareBusiness.h"

#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/LooseSearch.h"
#include "platform/core/NotificationCenter.h"

namespace {
// With 5 and 3 this gives "经验+5，积分+3", with 5 and 0 only the first part. Without an answer, or
// with both below 1, the text is empty.
QString rewardForFriendShare(const Ref<ShareGiveExperienceRequest>& answer) {
    const int experience = answer ? answer->experience.toInt() : 0;
    const int points = answer ? answer->integral.toInt() : 0;
    if (experience < 1 && points < 1) return {};
    QStringList parts;
    if (experience != 0) parts << QString("经验+%1").arg(experience);
    if (points != 0) parts << QString("积分+%1").arg(points);
    return parts.join("，");
}

void claimRewardForFriendShare(const FriendShareBusiness::Share& share) {
    const QVariantList infos = ShareReward::experienceInfos(*share.info, ShareChannel::BookFriend);
    // The message reports the share, not the claim, so it is shown however the claim ends.
    ShareReward::shareGiveExperience(share.moduleType, infos).continueWith(nullptr, [](const auto& task) {
        ZQHUD::alertWithMessage("分享成功！" + rewardForFriendShare(task.result()));
    });
}
}

AsyncTask<> FriendShareBusiness::loadFriends() {
    const auto request = ZQ50API::fetchUserBookFriendsList("new", "", "1000");
    return (friends.isEmpty() ? askForContent(request) : ask(request, "friends"))
        .then(this, [this](const Ref<ZQBookFriendListRequest>& answer) {
            friends = answer->bookFriendsArray;
            // An answer without friends counts as the empty error, which lets the page show its
            // prompt; a later answer with friends clears it.
            setError(friends.isEmpty() ? emptyError() : Error());
        });
}

FriendShareBusiness::Friends FriendShareBusiness::friendsMatching(const QString& text) const {
    Friends matches;
    for (const auto& each : friends)
        if (containsLoosely(each->nickName, text)) matches << each;
    return matches;
}

AsyncTask<FriendShareBusiness::Share> FriendShareBusiness::prepare(const Share& share) {
    // Without a picture the task has already ended and holds the share unchanged.
    if (!share.info->hasPictureToUpload()) return AsyncTask<Share>::withValue(share);
    const auto upload = make<BarUpLoadImageBusiness>();
    return upload->addressesOf({{"shareReaderImage.jpg", share.info->image.jpegData(0.9)}})
        .then(nullptr, [upload, prepared = share](const QStringList& addresses) mutable {
            prepared.content["imageUrl"] = addresses.first();
            return prepared;
        });
}

AsyncTask<> FriendShareBusiness::send(const Share& share) {
    const ChatPartner partner{share.to->imAccount, share.to->nickName, share.to->custImg,
                              share.to->channelOwner.toInt()};
    const bool isGift = share.moduleType == ContentKind::BookGift;
    ZQIMMsgManager::initializeConversationWithChatter(partner);
    // The content has to be the first row, as the returned task follows that one.
    QList<Ref<ZQChatTextModel>> rows{ChatStore::messageConfigureWithContent(
        share.content, isGift ? ChatKind::Book : ChatKind::Share, partner)};
    if (!share.comment.isEmpty())
        rows << ChatStore::messageConfigureWithContent(share.comment, ChatKind::Text, partner);
    QList<AsyncTask<>> sent;
    for (const auto& row : rows)
        sent << ZQIMMsgManager::sharedManager().send(row);
    NotificationCenter::shared().post(HasNewChatMsgNotification);
    // Only the content row decides the outcome: a comment that fails to go out does not fail the
    // share. A gift claims no reward.
    return sent.first().then(nullptr, [=](Nothing) {
        if (!isGift) claimRewardForFriendShare(share);
    });
}

#include "moc_FriendShareBusiness.cpp"
