/*
 * Describes an item and opens the screen for its kind. pushToView picks the fields that the kind
 * needs, puts them under the names that the target page expects, and passes them with a link to
 * pushViewWithURL, which makes, checks and shows the page. Several kinds share a screen, and a
 * kind without a case opens nothing.
 */
#include "app/ZQFramework/Route/ZQRouteInfo.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// Sets only the fields that it has arguments for; those of shared items, plans and trainings keep
// their defaults. The saleID goes into saleOrProductID.
Ref<ZQRouteInfo> ZQRouteInfo::routeWithChannelID(const QString& channelID, const QString& digestID,
                                                 const QVariant& targetSource, const QString& bookListID,
                                                 const QString& saleID, const QString& mediaID,
                                                 qint64 bookType, const QString& pageTitle,
                                                 const QString& pageURL, const QString& barID) {
    const auto info = make<ZQRouteInfo>();
    info->channelID = channelID;
    info->digestID = digestID;
    info->targetSource = targetSource;
    info->bookListID = bookListID;
    info->saleOrProductID = saleID;
    info->mediaID = mediaID;
    info->bookType = bookType;
    info->pageTitle = pageTitle;
    info->pageURL = pageURL;
    info->barID = barID;
    return info;
}

namespace {
// Replaces a null text by an empty one and leaves others as they are, so the parameters built with
// it hold no null strings.
QString orEmpty(const QString& text) { return text.isNull() ? QString("") : text; }

// The article page reads all three, so none may be missing.
Ref<NSDictionaryObject> articleInfo(const ZQRouteInfo& info) {
    // targetSource is a QVariant, so a missing one shows as invalid rather than null, and is
    // replaced by an empty text here.
    return NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", info.targetSource.isValid() ? info.targetSource : QVariant("")},
         {"articleID", orEmpty(info.digestID)},
         {"channelID", orEmpty(info.channelID)}});
}
}

void ZQRoute::pushToView(ContentKind kind, const ZQRouteInfo& info) {
    // Made before the switch because all the kinds that open the book page share it; the others
    // ignore it.
    QVariantMap book{{"bookType", info.bookType},
                     {"saleOrProductID", orEmpty(info.saleOrProductID)},
                     {"mediaID", orEmpty(info.mediaID)}};
    switch (kind) {
    case ContentKind::Book:
        // Only a book opened by its own kind carries an orderSource; the kinds below open the same
        // page without it.
        book["orderSource"] = "push";
        return pushViewWithURL("sb://BookStore/BookDetailController", book);
    case ContentKind::Passage:
    case ContentKind::Note:
        // Passages and notes are opened through their book, so without its ID nothing happens. The
        // test comes before orEmpty, which would hide the null.
        if (info.saleOrProductID.isNull()) return;
        [[fallthrough]];
    case ContentKind::PictureInBook:
        return pushViewWithURL("sb://BookStore/BookDetailController", book);
    case ContentKind::Channel:
        return pushViewWithURL("sb://BookStore/ChannelDetailController",
                               {{"channelID", orEmpty(info.channelID)}});
    case ContentKind::BookList:
        return pushViewWithURL(
            "sb://BookStore/BookListController",
            {{"channelID", orEmpty(info.channelID)}, {"bookListID", orEmpty(info.bookListID)}});
    case ContentKind::ChannelArticle:
    case ContentKind::DiscoverArticle:
    case ContentKind::GuideArticle:
        // The article's three values travel as one object under a single name, not as separate
        // parameters.
        return pushViewWithURL("sb://Discover/DiscoverDetailViewController",
                               {{"articleInfo", QVariant::fromValue(articleInfo(info))}});
    case ContentKind::Application:
        return pushViewWithURL("code://ZQShakeViewController", {});
    case ContentKind::ReadingData:
    case ContentKind::WebPage:
        return pushViewWithURL("xib://ZQ50InteractiveWebViewController",
                               {{"pageTitle", orEmpty(info.pageTitle)}, {"pageURL", orEmpty(info.pageURL)}});
    case ContentKind::Bar:
        return pushViewWithURL("xib://ZQBookBarViewController", {{"barID", orEmpty(info.barID)}});
    case ContentKind::Post:
        // This page takes its ID as a number: "42" becomes 42, and a text that is no number
        // becomes 0.
        return pushViewWithURL("code://PostContentController",
                               {{"mediaDigestID", info.digestID.toLongLong()}});
    default:
        return;
    }
}

#include "moc_ZQRouteInfo.cpp"
