#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// An activity that is about to be published. Days are written "2016-05-01".
struct PostActivityParam {
    static QString tomorrow();
    quint64 cardType() const { return imgUrls.isEmpty() ? 0 : 1; }

    QString barId;
    QString planId;
    quint64 actionType = 1;
    qint64 articleType = BarPostListModel::ReadingActivity;
    QString title;
    QString content;
    QString minFinishPeople = "20";
    QString startTime = tomorrow();
    QString endTime;
    QString imgUrls;   // joined by ","
    QString requestId; // of its draft
};

class PostActivityResult : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, mediaDigestId, "data.mediaDigestId?")
    JSON_FIELD(QString, experience, "data.experience?")
    JSON_FIELD(QString, integral, "data.integral?")
    JSON_FIELD(QString, isIllegalWords, "data.isIllegalWords?") // the refused words, joined by ";"
public:
    QString sucTip() const; // null unless it earned both experience and points
};

namespace ZQ50API {
// Succeeds also when the server refuses it for its words: the page explains that.
AsyncTask<Ref<PostActivityResult>> postActivityWithParam(const PostActivityParam& activity);
}
