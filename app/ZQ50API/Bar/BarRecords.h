#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

// A bar, for its own page. That page changes it in place.
class BarDetailInfoModel : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(qint64 commentCount READ commentCount)
    Q_PROPERTY(QString reviewCount READ reviewCount)
    FIELD(QString, barDesc)
    FIELD(QString, barId)
    FIELD(QString, barImgUrl)
    FIELD(QString, barName)
    FIELD(qint64, barType)
    JSON_FIELD(QString, hasBook, "?") // "1": it has books of its own
    JSON_FIELD(QString, memberStatus,
               "?") // the user: "1" member, "2" applicant for master, "3" master, "4" none
    FIELD(qint64, memberNum)
    JSON_FIELD(qint64, articleNum, "?")
    JSON_FIELD(Ref<UserBaseInfo>, userBaseInfo, "?") // its master
public:
    qint64 commentCount() const { return articleNum; }
    QString reviewCount() const { return QString("%1条").arg(articleNum); }
};

// A bar as the page of its book shows it.
class BarDetailModel : public Object {
    Q_OBJECT
    Q_PROPERTY(QString fans READ fans)
    FIELD(Ref<BarDetailInfoModel>, model)
public:
    static Ref<BarDetailModel> modelWithModel(const Ref<BarDetailInfoModel>& model);
    QString fans() const { return model ? QString("粉丝:%1").arg(model->memberNum) : QString(); }
};

// A bar in a list.
class BarContentModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barImgUrl, "?")
    JSON_FIELD(QString, memberNum, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(qint64, cellType, "-") // which count its row shows: 2 members, 3 posts
    FIELD(bool, isActivity)
    JSON_FIELD(QString, articleNum, "?")
    JSON_FIELD(QString, barDesc, "?")
};

// A bar that the user has made or joined.
class MyBarModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, articleNum)
    FIELD(QString, barDesc)
    JSON_FIELD(QString, barId, "?")
    FIELD(QString, barImgUrl)
    FIELD(QString, barName)
    FIELD(qint64, barStatus)
    FIELD(qint64, barType)
    FIELD(quint64, createDate)
    JSON_FIELD(qint64, creator, "?")
    FIELD(quint64, lastModifiedDate)
    FIELD(QString, memberNum)
};
