/*
 * Sends additions to either cart and asks how much both hold. An addition to the paper cart also
 * builds a deed text from the wish and the book ids and hands it to withRequestId. cartWasSeen
 * then names such deeds to RequestIds by the same constant, so the two must change together.
 */
#include "app/ZQ50API/Cart/CartActions.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/RequestIds.h"

namespace {
const QString putIntoCart = "put into cart";
}

AsyncTask<Ref<AppendCartRequest>>
ZQ50API::appendCartWithProductIds(const QString& productIds, const QString& cartID, const QString& channelID,
                                  bool isPaperBook, bool oneKeyBuy, const QVariantMap& buryPointDict) {
    QVariantMap parameters{{"productIds", productIds},
                           {"isPaperBook", isPaperBook ? "true" : "false"},
                           {"isOneKeyBuy", oneKeyBuy ? "true" : "false"}};
    if (!cartID.isEmpty()) parameters["cartId"] = cartID;
    if (!channelID.isEmpty()) parameters["cId"] = channelID;
    // Inserted last, so an entry here replaces one of the same name set above.
    parameters.insert(buryPointDict);
    QString deed = oneKeyBuy ? "buy" : putIntoCart; // these books, however many copies
    // The counts are cut off: "12.2,15.1" put into the cart gives "put into cart 12 15".
    for (const QString& product : productIds.split(','))
        deed += ' ' + product.section('.', 0, 0);
    // The key comes from the parameters as they were before withRequestId.
    return ZQAPI::get<AppendCartRequest>("appendCart", withRequestId(parameters, deed),
                                         cacheKeyOf("appendCart", parameters));
}

void ZQ50API::cartWasSeen() { RequestIds::forgetThoseNamed(putIntoCart); }

AsyncTask<Ref<AppendShoppingCartRequest>>
ZQ50API::appendShoppingCartWithProductIds(const QStringList& productIds, const QString& cartId,
                                          const QString& channelType) {
    // The ids go out as one bracketed text: 12 and 15 become "[12,15]", and an empty list becomes
    // "[]".
    return getKeyed<AppendShoppingCartRequest>(
        "appendShoppingCart", withRequestId({{"productArray", "[" + productIds.join(',') + "]"},
                                             {"cartId", cartId},
                                             {"channelType", channelType}}));
}

AsyncTask<Ref<GetCartBaseInfoRequest>> ZQ50API::getCartBaseInfo() {
    return getKeyed<GetCartBaseInfoRequest>("getProductTotalCount", {});
}

#include "moc_CartActions.cpp"
