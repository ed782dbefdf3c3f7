/*
 * Holds the latest answer about the carts for the whole application. Logins, logouts, a returning
 * network and purchases lead to getCartBaseInfo, as can callers from outside; its success replaces
 * cartInfo. The badge is computed from cartInfo and so needs no request of its own.
 */
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"

#include "app/Services/Purchases/Notifications.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"

#include <QRegularExpression>

CartObserverBusiness& CartObserverBusiness::observer() {
    // The pointer is never deleted, so the observer and its registrations last until the process
    // ends.
    static const auto* shared = new Ref(adopt(::new CartObserverBusiness));
    return **shared;
}

CartObserverBusiness::CartObserverBusiness() {
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name : {UserDidLoginNotification, TouristLoginFinish})
        center.addObserver(this, name, [this](const Notification&) { getCartBaseInfo(); });
    center.addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        // Makes up for a request that failed without a network; counts that are already there
        // aren't asked for again.
        if (!cartInfo()) getCartBaseInfo();
    });
    center.addObserver(this, UserDidLogoutNotification, [this](const Notification&) {
        // The former user's counts go before the request, so they don't stay visible if it fails.
        setCartInfo(nullptr);
        getCartBaseInfo();
    });
    center.addObserver(this, BuyBookSuccessNotification, [this](const Notification& purchase) {
        const auto isInCart = [this](const QString& id) { return isExistInEbookCart(id); };
        // Judged by the last answer: without one, no book counts as being in the cart and nothing
        // is asked.
        if (std::ranges::any_of(purchase.userInfo["bookIDs"].toStringList(), isInCart)) getCartBaseInfo();
    });
}

AsyncTask<> CartObserverBusiness::getCartBaseInfo() {
    return ask(ZQ50API::getCartBaseInfo())
        .then(this, [this](const Ref<GetCartBaseInfoRequest>& answer) { setCartInfo(answer); })
        .continueWithError(this, [this](const AsyncTask<>& count) {
            // Only the error is set; the counts from an earlier answer stay.
            if (count.error()) setError(count.takeError());
        });
}

bool CartObserverBusiness::isExistInEbookCart(const QString& mediaId) const {
    // Splitting at non-word characters compares whole ids: in "12,345", "12" is found but "34" is
    // not.
    static const QRegularExpression between("\\W+");
    return cartInfo() && cartInfo()->mediaIds.split(between, Qt::SkipEmptyParts).contains(mediaId);
}

void CartObserverBusiness::correct(qint64 GetCartBaseInfoRequest::*which, qint64 count) {
    const Ref<GetCartBaseInfoRequest> counts = cartInfo();
    // Before the first answer there is no record to correct, and the count is dropped.
    if (!counts) return;
    (*counts).*which = count;
    setCartInfo(counts);
}

Signal<QVariant> CartObserverBusiness::badgeSignal() {
    return valuesOf(this, "cartInfo").map([this](const QVariant&) -> QVariant {
        const qint64 count = cartInfo() ? cartInfo()->totalCount() : 0;
        // An unknown count is treated like 0 and gives an invalid QVariant; 99 stays "99" and 100
        // becomes "99+".
        if (count <= 0) return {};
        return count < 100 ? QString::number(count) : "99+";
    });
}

#include "moc_CartObserverBusiness.cpp"
