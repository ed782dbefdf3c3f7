#pragma once

#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// How the user stands to one other reader.
class ZQBookFriendRelationShipBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(qint64, relationShip, setRelationShip) // a RelationShip
public:
    bool isFollowing() const {
        return relationShip() != RelationShip::None && relationShip() != RelationShip::Follower;
    }
    QString buttonTitle() const; // null for a relation that has no name

    // Follows who isn't followed, and the other way round; tells the user how that went.
    void addOrCancelBookFriendWithFriendPubId(const QString& pubId);
};
