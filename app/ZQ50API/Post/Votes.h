#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class CreateVotePostRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, mediaDigestId, "data.mediaDigestId?")
    JSON_FIELD(QString, integral, "data.integral?")
    JSON_FIELD(QString, experience, "data.experience?")
    JSON_FIELD(QString, isIllegalWords, "data.isIllegalWords?") // not empty: it was refused for these words
public:
    bool requiresProperty(const QString& name) const override {
        return name == "mediaDigestId" && statusCode == 0;
    }
};

class VoteResultRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, lastVoteCount, "data.lastVoteCount?") // what the user has left today
    JSON_FIELD(QString, lotteryUrl, "data.lotteryUrl?")      // of a prize draw; may be empty
    JSON_FIELD(QString, title, "data.title?")
};

class VotedUsers : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, custId, "?")
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
    JSON_FIELD(quint64, voteTime, "?")
};

class VotedPeopleRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, userCount, "data.userCount?")
    JSON_FIELD(QList<Ref<VotedUsers>>, users, "data.users?")
};

namespace ZQ50API {
// Succeeds also when the server names words that it refuses.
AsyncTask<Ref<CreateVotePostRequest>> publishVoteArticleWithParameter(const QVariantMap& parameters);
AsyncTask<Ref<VoteResultRequest>> votePostWithMediaId(const QString& postId, const QString& itemsIds);
AsyncTask<Ref<VotedPeopleRequest>> loadVotedPeopleListWithMediaId(const QString& postId, int pageIndex);
}
