/*
 * Fills the rows for collected books, posts and articles and for published articles. setModel
 * finds out the kind of record, and the helpers then set the headline, the source, the texts and
 * the pictures. The headline of a collected item relies on the collector's details that the
 * loading business has written into the item beforehand. Published articles bring their author
 * along instead.
 */
#include "app/UserCenter/Collections/MainPageCells.h"

#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/People/Collections.h"
#include "app/ZQ50API/People/Publications.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQStoreUpBookCell)
REGISTER_CLASS(ZQStoreUpNormalCell)

namespace {
// These three fields describe the owner of the list, not the author of the item.
DeedHeadlineView::Doer collectorOf(const StoreUpItem& item) {
    return {item.selfType, item.custImgUrl, item.channelOwner};
}

QString anArticleOfKind(qint64 newType) {
    return newType == ArticleKind::BookGuide ? "一篇攻略" : "一篇文章";
}
}

void ZQStoreUpBookCell::setModel(const QVariant& model) {
    const auto book = refIn<StoreUpModel_Book>(model);
    // Checked before the base class is called, so a model of another type changes nothing in this
    // cell.
    if (!book) return;
    ListedItemCell::setModel(model);
    // A template cell gets no texts or pictures of the book at all, whereas a template
    // ZQStoreUpNormalCell does without just the headline and the collection mark.
    if (isTemplateLayoutCell) return;
    headlineView->showDeed(collectorOf(*book), "收藏了", book->ebook ? "一本电子书" : "一本纸书",
                           book->storeDateLong);
    storeUpImageView->follow(*book);
    showTexts(book->bookName, book->editorRecommend);
    bookAuthorLabel->setText(book->authorName);
    bookPriceLabel->setText(book->price);
    bookCoverImageView->setImageWithURL(book->coverPic, UIImage::imageNamed("bookcover-168x240"));
}

void ZQStoreUpNormalCell::setModel(const QVariant& model) {
    // refIn gives null for another type, so the kinds are tried in turn and an unknown model
    // returns before anything is changed.
    if (const auto post = refIn<StoreUpModel_Post>(model))
        showPost(*post);
    else if (const auto article = refIn<StoreUpModel_Article>(model))
        showArticle(*article);
    else if (const auto published = refIn<PublishArticleModel>(model))
        showPublished(*published);
    else
        return;
    // Unlike in the book cell, the base class gets the model after the row has been filled.
    ListedItemCell::setModel(model);
}

void ZQStoreUpNormalCell::showCollected(StoreUpItem& item, const QString& thing) {
    if (isTemplateLayoutCell) return;
    headlineView->showDeed(collectorOf(item), "收藏了", thing, item.storeDateLong);
    storeUpImageView->follow(item);
}

// A template, because collected and published articles are separate types that merely share the
// field names used here.
template <typename Article>
void ZQStoreUpNormalCell::showTextsOfArticle(const Article& article) {
    // An article of a channel is credited to the channel's title, another one to the text in its
    // from field.
    const bool isOfChannel = article.type == ArticleKind::ChannelArticle;
    fromLabel->setText(isOfChannel ? "来自频道" : "来自");
    barNameButton->setTitle(isOfChannel ? article.channelTitle : article.from);
    showTextsOrNotice(article, "文章");
}

void ZQStoreUpNormalCell::showPost(StoreUpModel_Post& post) {
    showCollected(post, "一篇贴子");
    fromLabel->setText("来自吧");
    barNameButton->setTitle(post.barName);
    showTextsOrNotice(post, "贴");
    // An unreadable post still makes both calls, with no pictures and no vote, so that a reused
    // cell is not left with those of its previous row.
    showSmallPictures(post.isReadable() ? post.thumbnails() : QStringList());
    showVote(post.isReadable() ? post.voteInfo : nullptr);
}

void ZQStoreUpNormalCell::showArticle(StoreUpModel_Article& article) {
    showCollected(article, anArticleOfKind(article.newType));
    showTextsOfArticle(article);
    // The order ranks the pictures: none for an unreadable article, then pic1Path alone, then the
    // thumbnails. An article with pic1Path and three thumbnails thus shows one picture.
    if (!article.isReadable()) return showPictures({});
    if (!article.pic1Path.isEmpty()) return showPictures({article.pic1Path});
    // Articles from the daily column have their thumbnails shown as they are; those from elsewhere
    // go through showSmallPictures.
    const bool hasSmallVariants = article.from != columnName(TargetSource::DailyArticle);
    hasSmallVariants ? showSmallPictures(article.thumbnails()) : showPictures(article.thumbnails());
}

void ZQStoreUpNormalCell::showPublished(const PublishArticleModel& article) {
    // Without user information an empty record stands in, so the headline can read its fields
    // without a null check.
    const auto author = article.userInfo ? article.userInfo : make<TheirsUserInfo>();
    headlineView->showDeed({article.selfType, author->custImg, author->channelOwner}, "发布了",
                           anArticleOfKind(article.newType), article.createDateLong);
    // A published article is no StoreUpItem, so there is nothing for the collection mark to
    // follow.
    storeUpImageView->setHidden(true);
    showTextsOfArticle(article);
    // Either flag is enough to withhold the picture: isDel 0 with isShow 1 passes pic1Path, while
    // isDel 1 or isShow 0 passes an empty path. The list has one entry in both cases.
    showPictures({article.isDel != 1 && article.isShow != 0 ? article.pic1Path : QString()});
}

#include "moc_MainPageCells.cpp"
