#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The people of whom the user was told as new book friends. The model's rows hold DBBookFriendModels.
class ZQHomeNewFriendBusiness : public ZQBusiness {
    Q_OBJECT
public:
    void loadNewFriendsData();
    // Asks who is still a friend, and brings the stored messages into line.
    AsyncTask<> updateLocalNewFriendsData();

    // The messages of somebody who is no friend any more ("-1") are deleted.
    static void updateBookFriendTableWithColumnMsgId(const QString& imAccount, const QString& relationship);
    static void updateLocalNewFriendDataWithModel(ZQHomeMsgDBModel& message, const QString& relationship);
    static void deleteMessagesOf(const QString& imAccount);
};
