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

    // A picture from a book has to be uploaded before it can be sent.
    static AsyncTask<Share> prepare(const Share& share);
    // Goes on without the page. Share and comment stand in the chat at once, from where each is sent again
    // should it fail.
    static AsyncTask<> send(const Share& share);

private:
    Friends friends;
};
