#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// How the user stands to another reader. Records hold it as a number or as its text.
namespace RelationShip {
enum { None = -1, Followed = 0, Follower = 1, Mutual = 2 };
}

namespace Gender {
enum Kind { Untold = -1, Man = 0, Woman = 1 };
inline Kind in(const QString& text) { return text == "0" ? Man : text == "1" ? Woman : Untold; }
}

class ZQBookFriendModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, nickName)
    FIELD(QString, gender)
    FIELD(QString, custImg)
    JSON_FIELD(QString, createDateLong, "?") // in milliseconds since 1970
    FIELD(QString, introduct)
    JSON_FIELD(QString, pubCustId, "?")
    JSON_FIELD(QString, imAccount, "?")
    FIELD(QString, relationShip)
    JSON_FIELD(QString, channelOwner, "?")
};

// A reader near the user.
class RecommendBookFriendModel : public ZQModel {
    Q_OBJECT
    FIELD(quint64, createDate)
    FIELD(quint64, createDateLong)
    FIELD(QString, custImg)
    FIELD(qint64, gender) // a Gender
    JSON_FIELD(QString, imAccount, "?")
    FIELD(QString, introduct)
    FIELD(QString, nickName)
    FIELD(QString, pubCustId)
    FIELD(qint64, relationShip)
    FIELD(qint64, channelOwner)
};

class ZQBookFriendListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQBookFriendModel>>, bookFriendsArray, "data.bookFriendList")
    JSON_FIELD(QString, createDateList, "data.systemDate")
};

class ZQSearchBookFriendRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQBookFriendModel>>, bookFriends, "data.bookFriends")
    JSON_FIELD(QString, createDateSearch, "data.systemDate")
};

class ZQRecommendPeopleListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<RecommendBookFriendModel>>, recommendBookFriendsList, "data.recommendBookFriends")
};

namespace ZQ50API {
inline const QString addBookFriend = "addBookFriend", cancelBookFriend = "cancelBookFriend";

// Newest first. The act "new" asks for what has changed since the date, "old" for the friends before it.
AsyncTask<Ref<ZQBookFriendListRequest>>
fetchUserBookFriendsList(const QString& act, const QString& createDate, const QString& pageSize);
AsyncTask<Ref<ZQSearchBookFriendRequest>> searchBookFriend(const QString& searchContent,
                                                           const QString& token);
AsyncTask<Ref<ZQRecommendPeopleListRequest>> loadRecommendBookFriend(qint64 start, double lat, double lng);

// The action is one of the two above. The first leaves the status to its caller.
AsyncTask<Ref<ZQNetworkingResult>>
addOrCacelAttentionBookFriend(const QString& token, const QString& friendPubId, const QString& action);
AsyncTask<Ref<ZQ50Request>> addOrCancelBookFriendWithTheirPubId(const QString& pubId, const QString& action);
}
