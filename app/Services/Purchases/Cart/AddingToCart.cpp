#include "app/Services/Purchases/Cart/AddingToCart.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/core/NotificationCenter.h"

namespace {
// A cart that was added to is the user's from now on, also when the page has been left meanwhile.
// One that the server refuses may be gone; after a lost connection it is still there.
template <typename Answer>
AsyncTask<> keepingCartId(QString ZQ50AppSettings::*cart, const AsyncTask<Ref<Answer>>& append) {
    return append.continueWith(nullptr, [cart](const AsyncTask<Ref<Answer>>& ended) {
        ZQ50AppSettings& settings = ZQ50AppSettings::settings();
        const Error error = ended.takeError();
        if (ended.succeeded())
            settings.*cart = ended.result()->cartId;
        else if (cart == &ZQ50AppSettings::paperCartID && error.domain == ZQAPI::domain)
            settings.*cart = "";
        settings.save();
        return error ? AsyncTask<>::withError(error) : ended.withoutValue(); // it is still to be told
    });
}
}

AsyncTask<> addToCart(Object& sender, const QString& products, const QString& channelId, bool ebook) {
    const auto append = [&] {
        const ZQ50AppSettings& settings = ZQ50AppSettings::settings();
        if (ebook)
            return keepingCartId(&ZQ50AppSettings::cartID,
                                 ZQ50API::appendShoppingCartWithProductIds({products}, settings.cartID, ""));
        return keepingCartId(&ZQ50AppSettings::paperCartID,
                             ZQ50API::appendCartWithProductIds(products, settings.paperCartID, channelId,
                                                               true, false,
                                                               BuryPoint::modelWrap().buryPointDict()));
    };
    return sendOnce(sender, "cart", append).then(nullptr, [products](Nothing) {
        CartObserverBusiness::observer().getCartBaseInfo();
        NotificationCenter::shared().post(EBookAddToCartNotification, nullptr, {{"bookID", products}});
    });
}
