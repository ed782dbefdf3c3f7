#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQFramework/Network/RawAnswer.h"

class BarDetailInfoStatusModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<BarDetailInfoModel>, barDetailInfo, "data.bar?")
};

class BarMemberListModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, gender) // -1 untold, 0 man, 1 woman
    FIELD(QString, barMemberId)
    FIELD(qint64, memberStatus) // 3: the master
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
};

class BarMemberListStatusModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarMemberListModel>>, barMemberListModelArray, "data.barMembers")
};

class BarBookModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, bookType) // a MediaType
    JSON_FIELD(QString, mediaId, "?")
    JSON_FIELD(QString, saleId, "?")
    JSON_FIELD(QString, productId, "?")
    FIELD(QString, title)
    FIELD(QString, authorName)
    FIELD(QString, publisher)
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, descs, "?")
};

class BarBookModelWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarBookModel>>, barBooks, "data.books")
};

// A tag that is recommended for a new bar.
class TagListModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, tagName)
    FIELD(qint64, lastModifiedTime)
    FIELD(qint64, createTime)
    FIELD(qint64, isRecommend)
    FIELD(qint64, tagId)
    FIELD(qint64, tagType)
};

class TagListModelWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<TagListModel>>, tagList, "data.tagInfoVoList")
};

enum class BarMemberAction { Join = 1, Quit, ApplyForMaster };

// A new bar, or a bar's new picture. What is null is not sent.
struct CreateBarInfo {
    enum Action { Create = 1, ChangeImage = 3 };

    Action actionType = Create;
    QString barId;
    QString barName;
    QString barDesc;
    QString barImgUrl;
    QString bookType;
    QString objectId; // the book that it is about
    QString tags;     // joined with ","
    QString requestId;
};

namespace ZQ50API {
// The bar goes by its id or by its book; what is null is not given.
AsyncTask<Ref<BarDetailInfoStatusModel>> fetchBookBarDetailInfoWithID(const QString& barId,
                                                                      const QString& objectId = {});
// Without a bar these two send nothing, and the task is a cancelled one.
AsyncTask<Ref<BarMemberListStatusModel>> fetchBookBarMemberListWithBarId(const QString& barId, int pageNo);
AsyncTask<Ref<BarBookModelWrap>> fetchBarBookWithBarId(const QString& barId);
AsyncTask<Ref<TagListModelWrap>> fetchTagList();
AsyncTask<Ref<ZQ50Request>> editBarDescriptionWithBarInfo(const QString& barId, const QString& barName,
                                                          const QString& barDesc);

// These leave the status to their caller: see RawAnswer.
AsyncTask<Ref<ZQNetworkingResult>> joinBar(const QString& barId, BarMemberAction action,
                                           const QString& applyReason = {});
AsyncTask<Ref<ZQNetworkingResult>> isBarMember(const QString& barId);
AsyncTask<Ref<ZQNetworkingResult>> queryBarDefImg();
AsyncTask<Ref<ZQNetworkingResult>> createBar(const CreateBarInfo& bar);
}
