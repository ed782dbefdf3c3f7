/*
 * Gives each list of stored messages a business of its own, which differs from the others in the
 * group it reads and the cell it shows. The subclasses pass both to the protected load, and their
 * pages call the public method that wraps it.
 */
#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The rows of one list of stored messages. Each load puts them all into the model.
class HomeMessageListBusiness : public ZQBusiness {
    Q_OBJECT
protected:
    void load(const QString& group, const QString& cell);
    // For lists with mixed rows: cellOf is asked once for each message and returns the name of its
    // nib.
    void load(const QString& group, const std::function<QString(const ZQHomeMsgDBModel&)>& cellOf);
};

class ZQHomeReplyBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    void loadReplyData() { load("replyMe", "ZQHomeReplyMeCell"); }
};

class ZQHomePraiseBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    // Shares its cell with the replies; the group alone tells the two lists apart.
    void loadPraiseData() { load("praiseAndTop", "ZQHomeReplyMeCell"); }
};

class ZQHomeBookBarBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    void loadBookBarData() { load("bar", "ZQHomeBookBarListCell"); }
};

class ZQBookListUpdateBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    void loadBookListUpdateData() { load("channel_booklist", "ZQBookListUpdateCell"); }
};

class ZQHomeZhuigengBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    void loadZhuigengData() { load("customer_subscription_media_update", "ZQHomeZhuiListCell"); }
};
