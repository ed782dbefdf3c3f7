/*
 * Requests a user's collected books, posts and articles and chooses the layout for their rows.
 * Each kind has two loaders, one for its own page and one for the main page, which differ in the
 * page size and in the layout names. They all end in loadItems, which marks an item as collected
 * and then asks the layout function for a nib. The layouts have to suit what the cells show later,
 * so a change to one side needs a look at the other.
 */
#include "app/UserCenter/Collections/StoreUpBusinesses.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"

namespace {
// The order matters: an unreadable vote gets the plain layout without a picture, as its options
// are not to be shown, and the type of a readable post outranks its pictures.
QString layoutOfPost(const StoreUpModel_Post& post) {
    if (!post.isReadable()) return "PostStoreCell_NoImageCommon";
    if (post.postType == BarPostListModel::WordVote) return "PostStoreCell_WordVote";
    if (post.postType == BarPostListModel::ImageVote) return "PostStoreCell_ImageVote";
    if (post.postType == BarPostListModel::ReadingActivity) return "PostStoreCell_ReadActivity";
    return post.smallPic1Path.isEmpty() ? "PostStoreCell_NoImageCommon" : "PostStoreCell_ImageCommon";
}

// Has no special case for a reading activity, which is laid out by its picture and remark like an
// ordinary post. A picture outranks the remark: with a picture and no remark the result is Style1,
// with neither it is Style5, and with a remark alone Style4.
QString mainPageLayoutOfPost(const StoreUpModel_Post& post) {
    if (!post.isReadable()) return "ZQStoreUpCell_Style4";
    if (post.postType == BarPostListModel::WordVote) return "ZQStoreUpCell_Style6";
    if (post.postType == BarPostListModel::ImageVote) return "ZQStoreUpCell_Style7";
    if (!post.smallPic1Path.isEmpty()) return "ZQStoreUpCell_Style1";
    return post.remark.isEmpty() ? "ZQStoreUpCell_Style5" : "ZQStoreUpCell_Style4";
}

QString layoutOfArticle(const StoreUpModel_Article& article) {
    const qsizetype pictures = article.imagePathList().size();
    // A cardType that is not a number becomes 0.
    const int card = article.cardType.toInt();
    if (pictures == 0) return "ArticleStoreCell_NoImage";
    // The small layout needs exactly one picture. Two pictures on a SmallPicture card fall through
    // to the big layout.
    if (pictures == 1 && (article.newType == ArticleKind::BookGuide || card == CardType::SmallPicture))
        return "ArticleStoreCell_OneThumbImage";
    // Several pictures are shown side by side just on a ThreePictures card. Three pictures on
    // another card get the big layout, and so does a single one that was not caught above.
    return pictures > 1 && card == CardType::ThreePictures ? "ArticleStoreCell_MoreThumbImage"
                                                           : "ArticleStoreCell_BigImage";
}

QString mainPageLayoutOfArticle(const StoreUpModel_Article& article) {
    if (!article.isReadable()) return "ZQStoreUpCell_Style4";
    // An empty remark decides before the pictures are looked at, so such an article gets Style5
    // even if it has some.
    if (article.remark.isEmpty()) return "ZQStoreUpCell_Style5";
    // pic1Path outranks the small pictures, in the same order as ZQStoreUpNormalCell picks what to
    // show.
    if (!article.pic1Path.isEmpty())
        return article.newType == ArticleKind::BookGuide ? "ZQStoreUpCell_Style2" : "ZQStoreUpCell_Style3";
    if (article.smallPic1Path.isEmpty()) return "ZQStoreUpCell_Style4";
    // Here at least one small picture exists. One picture with a title gives Style2; a second
    // picture, or a missing title, gives Style1.
    return !article.smallPic2Path.isEmpty() || article.title.isEmpty() ? "ZQStoreUpCell_Style1"
                                                                       : "ZQStoreUpCell_Style2";
}
}

// Completes an item with what the answer does not say about the owner of the list. It has to run
// before the row is shown, because the headline reads selfType, custImgUrl and channelOwner.
void StoreUpListBusiness::markAsListed(StoreUpItem& item, const QString& selfType) const {
    item.selfType = selfType;
    const bool isOwn = selfType == SelfType::own;
    // The user's own items take their deeds from Deeds::of, by type and id. In somebody else's
    // list a new object belongs to this item alone, so marking it as collected below says nothing
    // about what the reader has collected.
    item.deeds = isOwn ? Deeds::of(item.storeUpType(), item.targetId()) : make<Deeds>();
    item.deeds->setIsStoreUp(true);
    // Without userInfo both fields are emptied, so nothing of another owner remains in the item.
    item.custImgUrl = userInfo ? userInfo->custImg : QString();
    item.channelOwner = userInfo ? userInfo->channelOwner : QString();
}

AsyncTask<> ZQStoreUpBookBusiness::loadBookCollectListWithSelfType(const QString& selfType,
                                                                   const QString& pubId,
                                                                   const QVariant& cursor) {
    // The cursor is used twice: as text in the request, where a missing one becomes empty, and
    // unchanged in loadItems, which passes it to the paging.
    const auto request =
        ZQ50API::fetchStoreUpBookListWithSelfType(selfType, pubId, cursor.toString(), usualPageSize);
    // Books need no choice, so the layout function ignores the item and gives a fixed name.
    return loadItems(selfType, cursor, request, [](const auto&) { return "BookCollectCell"; });
}

AsyncTask<> ZQStoreUpBookBusiness::loadStoreUpBookListWithSelfType(const QString& selfType,
                                                                   const QString& pubId,
                                                                   const QVariant& cursor, int pageSize) {
    const auto request =
        ZQ50API::fetchStoreUpBookListWithSelfType(selfType, pubId, cursor.toString(), pageSize);
    // The name differs from the one above because the main page has its own cell for books, with a
    // headline about the collector.
    return loadItems(selfType, cursor, request, [](const auto&) { return "ZQStoreUpBookCell"; });
}

AsyncTask<> ZQStoreUpPostBusiness::loadStoreUpPostListWithSelfType(const QString& selfType,
                                                                   const QString& pubId,
                                                                   const QVariant& cursor) {
    const auto request =
        ZQ50API::fetchStoreUpPostListWithSelfType(selfType, pubId, cursor.toString(), usualPageSize);
    // layoutOfPost is called once per item, when the answer is there.
    return loadItems(selfType, cursor, request, layoutOfPost);
}

// The extra page size picks this overload and with it the main page's layouts, so adding or
// dropping that argument changes the look of the rows, not just their number.
AsyncTask<> ZQStoreUpPostBusiness::loadStoreUpPostListWithSelfType(const QString& selfType,
                                                                   const QString& pubId,
                                                                   const QVariant& cursor, int pageSize) {
    const auto request =
        ZQ50API::fetchStoreUpPostListWithSelfType(selfType, pubId, cursor.toString(), pageSize);
    return loadItems(selfType, cursor, request, mainPageLayoutOfPost);
}

AsyncTask<> ZQStoreUpArticleBusiness::loadArticleListOnStoreUpPageWithSelfType(const QString& selfType,
                                                                               const QString& pubId,
                                                                               const QVariant& cursor) {
    const auto request =
        ZQ50API::fetchStoreUpArticleListWithSelfType(selfType, pubId, cursor.toString(), usualPageSize);
    // These layouts go by the number of pictures and the card type.
    return loadItems(selfType, cursor, request, layoutOfArticle);
}

AsyncTask<> ZQStoreUpArticleBusiness::loadStoreUpArticleListWithSelfType(const QString& selfType,
                                                                         const QString& pubId,
                                                                         const QVariant& cursor,
                                                                         int pageSize) {
    const auto request =
        ZQ50API::fetchStoreUpArticleListWithSelfType(selfType, pubId, cursor.toString(), pageSize);
    // These layouts go by readability, remark and picture paths instead, and the card type plays
    // no part.
    return loadItems(selfType, cursor, request, mainPageLayoutOfArticle);
}
