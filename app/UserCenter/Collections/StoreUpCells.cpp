/*
 * Fills the table rows for collected books, posts and articles. Each setModel takes its model out
 * of the variant, gives up if the type is wrong, and only then lets ListedItemCell and its own
 * views take the data. Taps on the source, bar and publisher views are wired in awakeFromNib and
 * leave the cell as numbered events, which the list controllers turn into pages.
 */
#include "app/UserCenter/Collections/StoreUpCells.h"

#include "app/Links/Columns.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/People/Collections.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookCollectCell)
REGISTER_CLASS(PostStoreCell_Basic)
REGISTER_CLASS(ArticleStoreCell_Basic)

void BookCollectCell::setModel(const QVariant& model) {
    const auto book = refIn<StoreUpModel_Book>(model);
    // A variant without a book leaves the cell as it was, base part included.
    if (!book) return;
    ListedItemCell::setModel(model);
    showTexts(book->bookName, book->editorRecommend);
    bookAuthor->setText(book->authorName);
    bookPrice->setText("价格：" + book->price);
    collectTime->setText(listedDateText(book->storeDateLong));
    storeUpImageView->follow(*book);
    bookCover->setFlagHidden(book->ebook);
    bookCover->setImageWithURL(ImageURLFormatter::formatBookCoverURL(book->coverPic, {168, 240}),
                               UIImage::imageNamed("bookcover-168x240"));
}

void PostStoreCell_Basic::awakeFromNib() {
    ListedItemCell::awakeFromNib();
    sendOnTap(fromView.get(), Bar);
    sendOnTap(userIconView.get(), Publisher);
    sendOnTap(lblPublisher.get(), Publisher);
}

void PostStoreCell_Basic::setModel(const QVariant& model) {
    const auto post = refIn<StoreUpModel_Post>(model);
    if (!post) return;
    ListedItemCell::setModel(model);
    showTextsOrNotice(*post, "贴");
    showBodyOfPost(*post, post->storeDateLong);
    // A template cell only measures the row's height. The texts are in by now, so images, star and
    // taps can be left out.
    if (isTemplateLayoutCell) return;

    // An empty model stands in for missing user info, so the lines below need no null check and
    // still overwrite what a reused cell showed before.
    const auto publisher = post->userBaseInfo ? post->userBaseInfo : make<ZQPersonalInfoModel>();
    userIconView->setImageWithURL(publisher->custImg, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    userIconView->configVIconHidden(!isChannelOwner(publisher->channelOwner));
    lblPublisher->setText(shownName(publisher->nickName));
    titleImageView->setImage(barManagerBadge(publisher->barOwnerLevel.toInt()));
    storeUpImageView->follow(*post);
    // Set both ways on each pass: a cell reused after an unreadable post must get its taps back
    // for a readable one.
    for (UIView* view :
         std::initializer_list<UIView*>{fromView.get(), userIconView.get(), lblPublisher.get()})
        view->setUserInteractionEnabled(post->isReadable());
}

void ArticleStoreCell_Basic::awakeFromNib() {
    ListedItemCell::awakeFromNib();
    sendOnTap(fromView.get(), Source);
}

void ArticleStoreCell_Basic::setModel(const QVariant& model) {
    const auto article = refIn<StoreUpModel_Article>(model);
    if (!article) return;
    ListedItemCell::setModel(model);
    showTextsOrNotice(*article, "文章");
    showPictures(article->imagePathList());
    storeUpImageView->follow(*article);
    fromView->setUserInteractionEnabled(article->isReadable());
    // A channel's article shows the channel's title and icon and ends here; the others show their
    // from text, with a picture of its own for the daily column.
    if (article->isOfChannel())
        return showSource(article->channelTitle, article->channelIcon, "faxian_pd.png",
                          article->storeDateLong);
    const bool isDaily = article->from == columnName(TargetSource::DailyArticle);
    showSource(article->from, {}, isDaily ? "faxian_meiriyiwen.png" : "faxian_reading.png",
               article->storeDateLong);
}

#include "moc_StoreUpCells.cpp"
