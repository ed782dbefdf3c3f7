#include "app/UserCenter/Collections/StoreUpItems.h"

#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"

namespace {
AsyncTask<> sendStoreUp(const StoreUpItem& item, bool collects) {
    const auto request = collects ? ZQ50API::storeUpWithType(item.storeUpType(), item.targetId())
                                  : ZQ50API::cancelStoreUpWithTargetIds(item.targetId());
    return request.withoutValue().continueWithError(nullptr, [collects](const AsyncTask<>& sent) {
        const QString reason = sent.error().message;
        if (sent.error())
            ZQHUD::alertWithMessage(!reason.isEmpty() ? reason : collects ? "收藏失败" : "取消收藏失败");
    });
}

// One request at a time. What was tapped while it was under way follows, if it comes to something else.
void sendLastWish(const Ref<StoreUpItem>& item) {
    const QString topic = "lastWish";
    const Ref<Deeds> deeds = item->deeds;
    if (Sending::isWaiting(*deeds, topic)) return;
    const bool collects = deeds->isStoreUp();
    sendAhead(*deeds, topic, [&] {
        return sendStoreUp(*item, collects);
    }).continueWith(nullptr, [=](const AsyncTask<>& sent) {
        if (!sent.succeeded())
            deeds->setIsStoreUp(!collects);
        else if (deeds->isStoreUp() != collects)
            sendLastWish(item);
    });
}
}

AsyncTask<> StoreUpItems::toggle(const Ref<StoreUpItem>& item) {
    const bool collects = !item->isStoreUp();
    return sendStoreUp(*item, collects).then(nullptr, [deeds = item->deeds, collects](Nothing) {
        deeds->setIsStoreUp(collects);
    });
}

void StoreUpItems::toggleAhead(const Ref<StoreUpItem>& item) {
    item->deeds->setIsStoreUp(!item->isStoreUp());
    sendLastWish(item);
}

void StoreUpItems::open(const StoreUpModel_Book& book) {
    openBookPage({.saleId = book.saleId,
                  .mediaId = book.productId,
                  .productId = book.productId,
                  .kind = book.ebook ? MediaType::Serial : MediaType::Paper,
                  .orderSource = OrderSource::bar});
}

void StoreUpItems::openSource(const StoreUpModel_Article& article) {
    if (article.isOfChannel()) return openChannelPage(article.channelId);
    for (const auto column : {TargetSource::EarlyChapters, TargetSource::DailyArticle})
        if (article.from == columnName(column)) openColumnPage(column);
}
