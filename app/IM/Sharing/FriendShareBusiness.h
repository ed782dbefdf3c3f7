#pragma once

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The friends to whom something can be shared, and its way into the chat with one of them.
class FriendShareBusiness : public ZQBusiness {
    Q_OBJECT
public:
    using Friends = QList<Ref<ZQBookFriendModel>>;
    struct Share {
        Ref<ShareInfo> info;
        Ref<ZQBookFriendModel> to;
        QVariantMap content;
        QString comment;
        ContentKind moduleType = ContentKind::Book;
    };

    AsyncTask<> loadFriends(); // a list that is there outlasts a failure
    const Friends& dataArray() const { return friends; }
    Friends friendsMatching(const QString& text) const;

    // Goes on without the page: the comment follows the share, and then comes the reward.
    static AsyncTask<> send(const Share& share);

private:
    Friends friends;
};
