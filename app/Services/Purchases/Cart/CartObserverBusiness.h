#pragma once

#include "app/ZQ50API/Cart/CartActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/core/Signal.h"

// How many books lie in the carts. It follows the user and the purchases by itself.
class CartObserverBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<GetCartBaseInfoRequest>, cartInfo, setCartInfo) // null until the server has answered
public:
    static CartObserverBusiness& observer();

    AsyncTask<> getCartBaseInfo();
    bool isExistInEbookCart(const QString& mediaId) const;
    void updatePBookCartCount(qint64 count) { correct(&GetCartBaseInfoRequest::pbooksCount, count); }
    void updateEBookCartCount(qint64 count) { correct(&GetCartBaseInfoRequest::ebooksCount, count); }

    Signal<QVariant> badgeSignal(); // the text on a cart's button: none, the number, or "99+"

private:
    CartObserverBusiness();
    void correct(qint64 GetCartBaseInfoRequest::*which, qint64 count);
};
