#pragma once

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Keeps the phone's copy of the user's book friends up to date, and follows and unfollows readers.
class ZQBookFriendBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(BookFriends, dataArray, setDataArray) // set after every answer, also after a failure
public:
    // The first time asks for everybody, page by page, and from then on for what has changed.
    AsyncTask<> fetchBookFriends(const QString& pageSize = "1000");

    static QString actionFor(qint64 relationShip); // what a tap on the relation's button sends
    static qint64 relationAfterAction(qint64 relationShip);

    // Tells the user that it succeeded.
    static AsyncTask<> sendAttention(const QString& pubId, const QString& action);
    // The same, and on success the record and its row have the new relation.
    static AsyncTask<> addOrCancelAttentionWithModel(const Ref<DBBookFriendModel>& model,
                                                     const QString& action);
    // The same for a reader nearby, who has no row.
    static AsyncTask<> toggleAttention(const Ref<RecommendBookFriendModel>& reader);

    static QString phonetic(const QString& text); // in Latin letters, without tone marks

private:
    AsyncTask<> fetchChanges(const QString& since, const QString& pageSize);
    AsyncTask<> fill(const QString& pageSize, const BookFriends& before);
};
