#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"

// The object of the notifications below; screens make it, to tell others of a change.
class BarNotificationModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, barID, "?")
    JSON_FIELD(QString, postID, "?")
    JSON_FIELD(QString, bookID, "?")
    JSON_FIELD(Ref<BarDetailInfoModel>, barDetailInfoModel, "?")
};

// Observers must be ready for one without an object.

// With barID, bookID and barDetailInfoModel.
inline const QString CreateBarSuccessNotification = "CreateBarSuccessNotification";
inline const QString JoinBarSuccessNotification = "JoinBarSuccessNotification";
inline const QString QuiteBarSuccessNotification = "QuiteBarSuccessNotification";
// With barID, postID and bookID.
inline const QString PublishPostSuccessNotification = "PublishPostSuccessNotification";
inline const QString PublishVotePostSuccessNotification = "PublishVotePostSuccessNotification";

// With barID and barDetailInfoModel.
inline const QString ShareToBookBarSuccessNotification = "ShareToBookBarSuccessNotification";
// Never with an object.
inline const QString PostActivitySuccessNotification = "PostActivitySuccessNotification";
