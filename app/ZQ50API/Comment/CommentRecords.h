#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

// What kind of thing is commented on or praised.
namespace TargetSource {
enum Kind {
    None,
    Post = 1000,
    DailyArticle = 2000,
    EarlyChapters = 3000,
    ChannelArticle = 4000,
    BookGuide = 7000
};
}

// A comment or a reply, wherever it stands.
class CommentListItemModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, commentId)
    FIELD(QString, commentParentId) // the top comment of a reply; else "0"
    FIELD(QString, replyId)         // whom a reply to a reply answers; else "0"
    FIELD(QString, targetId)
    FIELD(QString, targetSource)
    FIELD(QString, content)
    FIELD(QString, imagesUrls)           // joined by ";"
    JSON_FIELD(QString, commentImg, "?") // the writer's avatar
    FIELD(QString, userId)               // the writer's public id
    FIELD(QString, nickName1)            // the writer's
    FIELD(QString, nickName2)            // of whom it answers
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
    JSON_FIELD(Ref<UserBaseInfo>, replyUserBaseInfo, "?")
    FIELD(QString, createDate) // milliseconds since 1970
    FIELD(QString, lastModifiedDate)
    FIELD(QString, deviceType)
    FIELD(qint64, isAnonymous)
    FIELD(qint64, isTop)
    FIELD(qint64, isWonderful)
    FIELD(qint64, isDelete)
    FIELD(qint64, status)
    FIELD(qint64, up)
    FIELD(QString, remark)
    JSON_FIELD(bool, isHaveAllPermission, "?") // the viewer may manage all comments here
    JSON_FIELD(bool, isHaveNoPermission, "?")
    JSON_FIELD(bool, isPostCreator, "?") // the viewer wrote what is commented on
    JSON_FIELD(bool, bShowMore, "-")
};

class CommentItem : public ZQModel {
    Q_OBJECT
    FIELD(QList<Ref<CommentListItemModel>>, comment)
};

// A comment as the server stores it.
class CommentVoModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, commentId)
    FIELD(qint64, commentParentId)
    FIELD(qint64, replyCommentId)
    FIELD(QString, replyId)
    FIELD(qint64, targetId)
    FIELD(QString, targetSource)
    FIELD(QString, userId)
    FIELD(QString, content)
    FIELD(QString, imagesUrls)
    FIELD(qint64, isTop)
    FIELD(qint64, isWonderful)
    FIELD(qint64, isAnonymous)
    FIELD(qint64, isDelete)
    FIELD(qint64, status)
    FIELD(qint64, up)
    FIELD(qint64, commentNum)
    FIELD(qint64, barlevel)
    FIELD(qint64, channelowner)
    FIELD(QString, createDate)
    FIELD(QString, lastModifiedDate)
    FIELD(QString, deviceType)
    FIELD(QString, macAddr)
    FIELD(QString, ipAddr)
    FIELD(QString, remark)
};
