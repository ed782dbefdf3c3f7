/*
 * Fills a comment record from what was sent, the id given for it and the signed-in user's data, so
 * that it can stand in a list beside loaded ones.
 */
#include "app/Shared/Comments/OwnComment.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50API/PersonalInfo.h"

Ref<CommentListItemModel> ownComment(const NewComment& sent, const QString& commentId) {
    const UserInfo& user = UserInfo::sharedInstance();
    // An empty model stands in when there is no personal info, so the reads below need no null
    // checks.
    const Ref<ZQPersonalInfoModel> info = user.personalInfo ? user.personalInfo : make<ZQPersonalInfoModel>();

    const auto record = make<CommentListItemModel>();
    record->commentId = commentId;
    record->commentParentId = sent.commentParentId;
    record->replyId = sent.replyId;
    record->targetId = sent.targetId;
    record->targetSource = QString::number(sent.targetSource);
    record->content = sent.content;
    record->imagesUrls = sent.imageUrls;
    // Milliseconds since 1970 as decimal text, which CommentRow turns back into a number to sort
    // replies by.
    record->createDate = QString::asprintf("%f", double(QDateTime::currentMSecsSinceEpoch()));
    record->userId = user.userPubId;
    record->nickName1 = info->nickName.isEmpty() ? user.nickName : info->nickName;
    record->commentImg = user.headportrait;
    record->userBaseInfo = make<UserBaseInfo>();
    record->userBaseInfo->channelOwner = isChannelOwner(info->channelOwner);
    record->userBaseInfo->barOwnerLevel = info->barOwnerLevel.toLongLong();
    return record;
}
