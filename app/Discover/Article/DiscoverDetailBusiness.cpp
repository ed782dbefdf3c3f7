/*
 * Loads an article with the rows below it, and separately its body, the price of its book and its
 * deletion. loadDataWithDigestId stores the answer, then loadRelated puts the book's strip and the
 * related articles together, so the rows come only after both requests have ended. Requests run
 * under names such as "related", by which stopAsking can end one.
 */
#include "app/Discover/Article/DiscoverDetailBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50API/Discover/MediaPriceRecords.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Store/Records/MediaType.h"
#include "platform/core/network/HTTPTransfer.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {
using ArticleRow = ZQ50TableViewCellViewModel;

Ref<ArticleRow> spaceRow() { return ArticleRow::modelWithNib("SpaceCell", {}, 15); }

// Only what stands in it can be tapped.
Ref<ArticleRow> still(const Ref<ArticleRow>& row) {
    row->isStill = true;
    return row;
}

CellViewModels rowsOfBook(const DigestDetail& article) {
    const Ref<EbookInfo> book = article.ebookInfo;
    // A guide gets no strip, nor does an article without a usable book. The space row is then left
    // out as well.
    if (article.type == ArticleKind::BookGuide || !book || book->productId.isEmpty()) return {};
    const auto others = AlsoViewCellDataSource::initWithMediaID(book->productId);
    others->bShowAuthor = false;
    return {still(ArticleRow::modelWithReuseIdentifier("AlsoViewCell", others, "AlsoViewSimpleCell")),
            spaceRow()};
}

CellViewModels rowsOfRelated(const Ref<RecommendarticleRequest>& related) {
    // Also covers a failed request, whose result is null: the heading isn't shown without articles
    // under it.
    if (!related || related->articles.isEmpty()) return {};
    CellViewModels rows{still(ArticleRow::modelWithNib("ReferenceReadTitle", {}))};
    for (const Ref<Articles>& article : related->articles)
        rows << ArticleRow::modelWithNib("ReferenceReadItemNoImageCell", article, 43);
    // Has to come before the space row is added, which would otherwise be the last one.
    rows.last()->sep_visible = false;
    return rows << spaceRow();
}
}

AsyncTask<CellViewModels> DiscoverDetailBusiness::loadDataWithDigestId(const QString& digestId,
                                                                       const QString& channelId) {
    // Otherwise the related articles of the previous article could still arrive while the new one
    // loads.
    stopAsking("related");
    return askForContent(ZQ50API::loadDigestDetailWithDigestId(digestId, channelId))
        .then(this, [this](const Ref<DiscoverDetailRequest>& answer) {
            // Stored before the second request starts, so article() can be used while the rows are
            // still awaited.
            setArticle(answer);
            return loadRelated(*answer->digestDetail);
        });
}

AsyncTask<CellViewModels> DiscoverDetailBusiness::loadRelated(const DigestDetail& article) {
    using Rows = AsyncTask<CellViewModels>;
    const CellViewModels first = CellViewModels{spaceRow()} + rowsOfBook(article);
    // continueWith also runs after a failure, so the page still gets its first rows when the
    // related articles can't be loaded. Only a cancelled request is passed on as cancelled. The
    // rows are captured by value, as the article reference needn't last that long.
    return ask(ZQ50API::loadRecommendarticleWithId(article.digestId), "related")
        .continueWith(this, [first](const AsyncTask<Ref<RecommendarticleRequest>>& related) {
            return related.isCancelled() ? Rows::cancelled()
                                         : Rows::withValue(first + rowsOfRelated(related.result()));
        });
}

bool DiscoverDetailBusiness::isArticleCreator() const {
    return article() && UserInfo::isMe(article()->userBaseInfo->pubCustId);
}

QString DiscoverDetailBusiness::bodyAddress(const DigestDetail& article) {
    // Begins with an ampersand, so cardUrl must already contain a question mark and a query.
    return ZQNetworkConfigure::sharedConfigure().baseHost() + article.cardUrl +
           "&deviceType=" + ZQNetworkParam::commonParameters()["deviceType"].toString();
}

AsyncTask<QString> DiscoverDetailBusiness::loadBody(const DigestDetail& article) {
    HTTPRequest request = HTTPRequest::get(bodyAddress(article));
    request.timeout = 30;
    const Ref<HTTPTransfer> transfer = HTTPTransfer::start(request);
    // The bytes are read as UTF-8, whatever character set the answer names.
    AsyncTask<QString> text =
        transfer->task().then(nullptr, [](const HTTPResponse& page) { return QString::fromUtf8(page.body); });
    // Stopping the text task must also end the transfer that feeds it. The QPointer allows for a
    // transfer that is already gone.
    text.onStop([running = QPointer(transfer.get())] {
        if (running) running->cancel();
    });
    return ask(text, "body");
}

AsyncTask<QString> DiscoverDetailBusiness::getMediaPrice(const Ref<EbookInfo>& book) {
    // The query is a list with a single book, so only the first sale of the answer matters below.
    // The product id serves as media id too.
    const QJsonArray query{QJsonObject{{"mediaType", book->mediaType},
                                       {"productId", book->productId},
                                       {"saleId", book->saleId},
                                       {"mediaId", book->productId}}};
    return ask(ZQ50API::loadGetMediaPriceWithMediaMsg(QJsonDocument(query).toJson()), "price")
        .then(this, [book](const Ref<GetMediaPriceRequest>& answer) {
            const Ref<SaleList> sale = answer->saleList.value(0);
            // An answer without a sale or media gives an empty text, not an error.
            if (!sale || sale->mediaList.isEmpty()) return QString();
            return priceText(book->mediaType.toInt(), *sale->mediaList.first());
        });
}

QString DiscoverDetailBusiness::priceText(int mediaType, const MediaList& media) {
    const QString free = "免费";
    const auto inBells = [&](double bells, const QString& form) {
        // Zero reads as free. Otherwise the amount is cut to a whole number: 12.0 becomes "12铃铛/本"
        // with the first form below.
        return bells == 0 ? free : form.arg(qint64(bells));
    };
    switch (mediaType) {
    case MediaType::Serial:
    case MediaType::Comic:
        // A work sold whole is priced per book, otherwise a serial per thousand characters and a
        // comic per episode.
        if (media.isFull) return inBells(media.price, "%1铃铛/本");
        return inBells(media.priceUnit, mediaType == MediaType::Serial ? "%1铃铛/千字" : "%1铃铛/话");
    case MediaType::EBook:
        // E-book prices come in hundredths of a yuan, so 1200 is shown as 12 yuan. Paper books
        // below are already priced in yuan.
        return media.isGivenAway() ? free : ZQ50Formater::yuanOrFreeText(media.price / 100);
    case MediaType::Paper:
        return ZQ50Formater::yuanOrFreeText(media.price);
    default:
        return {};
    }
}

AsyncTask<Ref<PraiseCommentRequest>> DiscoverDetailBusiness::deleteDigest(const QString& digestId) {
    // Nothing is sent until sendOnce calls the lambda. It holds digestId by reference, so the call
    // has to happen before this method returns.
    return sendOnce(*this, "delete", [&] { return ZQ50API::deleteDigest(digestId); });
}

#include "moc_DiscoverDetailBusiness.cpp"
