/*
 * Describes a page of one user's posts together with that user, and declares the call that loads
 * it. To go on to the next page, a caller passes the mediaDigestId of a post as lastArticleId,
 * which is sent as "digestId"; a null one is sent as an empty string.
 */
#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A post in the list of one user's posts.
class PostListModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, articleId, "?")
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(QString, commentNum, "?")
    JSON_FIELD(QString, content, "?")
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, headPhoto, "?")
    JSON_FIELD(QStringList, imgList, "?")
    JSON_FIELD(QString, isDel, "?")
    JSON_FIELD(QString, isPraise, "?")
    JSON_FIELD(QString, isShow, "?")
    JSON_FIELD(QString, isTop, "?")
    JSON_FIELD(QString, isWonderful, "?")
    JSON_FIELD(QString, lastModifiedDateMsec, "?")
    JSON_FIELD(QString, mediaDigestId, "?") // the cursor of the next page
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, objectId, "?")
    JSON_FIELD(QString, praiseNum, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, type, "?")
    JSON_FIELD(QString, selfType, "?") // set by the list that shows it
    FIELD(qint64, cardType)
    FIELD(quint64, createDateLong)
};

// Several fields that TheirsUserInfo holds as numbers, such as gender and level, are strings here,
// so code for one class does not fit the other unchanged.
class PostListUserInfo : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, custImg, "?")
    JSON_FIELD(QString, displayId, "?")
    JSON_FIELD(QString, gender, "?")
    JSON_FIELD(QString, level, "?")
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, introduct, "?")
    JSON_FIELD(QString, nickNameAll, "?")
    JSON_FIELD(QString, pubCustId, "?")
    FIELD(bool, createBar)
    FIELD(qint64, experience)
    FIELD(qint64, integral)
};

// Posts and user come side by side under "data": the posts do not point to this user object, but
// carry their own nickName and headPhoto.
class GetPostListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PostListModel>>, postListModel, "data.postList")
    JSON_FIELD(Ref<PostListUserInfo>, postListUserInfo, "data.userInfo")
};

namespace ZQ50API {
// Of the user or of somebody else: see SelfType.
AsyncTask<Ref<GetPostListRequest>> loadGetPostListWithSelfType(const QString& selfType, const QString& pubId,
                                                               const QString& lastArticleId);
}
