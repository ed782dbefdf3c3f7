#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class AppendCartRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, cartId, "data.cartId?")
};

class AppendShoppingCartRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, cartId, "data.cartId")
};

// What lies in the two carts.
class GetCartBaseInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, ebooksCount, "data.eBooksCount?")
    JSON_FIELD(qint64, pbooksCount, "data.paperBooksAllCount?")
    JSON_FIELD(qint64, pbooksCheckedCount, "data.paperBooksCheckedCount?")
    JSON_FIELD(QString, ebookCartId, "data.ebookcartId?")
    JSON_FIELD(QString, pbookCartId, "data.paperbookCartId?")
    JSON_FIELD(QString, mediaIds, "data.mediaIds?") // of the e-books, as one text
    Q_PROPERTY(qint64 totalCount READ totalCount)
public:
    qint64 totalCount() const { return ebooksCount + pbooksCount; }
};

namespace ZQ50API {
// The paper cart. Each product is written "id.count", and commas part them.
AsyncTask<Ref<AppendCartRequest>> appendCartWithProductIds(const QString& productIds, const QString& cartID,
                                                           const QString& channelID, bool isPaperBook,
                                                           bool oneKeyBuy,
                                                           const QVariantMap& buryPointDict = {});
// Who adds after that means further copies, though an earlier answer was lost.
void cartWasSeen();
// The e-book cart.
AsyncTask<Ref<AppendShoppingCartRequest>> appendShoppingCartWithProductIds(const QStringList& productIds,
                                                                           const QString& cartId,
                                                                           const QString& channelType);
AsyncTask<Ref<GetCartBaseInfoRequest>> getCartBaseInfo();
}
