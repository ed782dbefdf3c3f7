#include "app/Home/SubHome/FeaturedBookReviewsCell.h"

#include "app/Common/SignInFirst.h"
#include "app/Home/SubHome/ModuleCells.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(FeaturedBookReviewsCell)

void FeaturedBookReviewsCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    countersView->praiseButton->addTarget(
        this, [this] { praise(); }, UIControl::TouchUpInside);
}

void FeaturedBookReviewsCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    shown = refIn<FeaturedReview>(model);
    if (!shown) return;
    const ArticleContent& review = *shown->review;
    titleLabel->setText(review.title);
    contentLabel->setText(review.content);
    nameLabel->setText(review.userBaseInfo->nickName);
    showBook(shown->book ? shown->book : make<BookInfo>());
    countersView->showCounts(review.browseCount, review.commentNum);
    countersView->showPraise(review.praiseNum, review.isPraise == 1);
}

void FeaturedBookReviewsCell::showBook(const Ref<BookInfo>& book) {
    setCollapsed(bookCoverView.get(), book->coverPic.isEmpty());
    bookCoverView->setHidden(book->coverPic.isEmpty());
    bookCoverView->setFlagHidden(true);
    bookCoverView->setImageWithURL(QString(book->coverPic).replace("_cover.", "."),
                                   UIImage::imageNamed("bookcover-168x240"));
    const QString line = book->title.isEmpty() ? QString() : QString("评论 <%1>").arg(book->title);
    bookNameLabel->setAttributedText(ZQAttributedStringWithColor(line, "评论", Look::tertiary()));
    bookNameLabel->setUserInteractionEnabled(!line.isEmpty());
}

void FeaturedBookReviewsCell::toAuthor() { notifyEvent(SubHomeEvent::Reviewer, nameLabel, shown->review); }
void FeaturedBookReviewsCell::toBookdetail() {
    notifyEvent(SubHomeEvent::ReviewedBook, bookCoverView, shown->book);
}

void FeaturedBookReviewsCell::praise() {
    if (!isSignedInOrLogIn()) return;
    // The cell may show another review by the time of the answer.
    praiseBusiness->praiseCommentWithTargetId(QString::number(shown->review->mediaDigestId))
        .then(this, [this, praised = shown->review](const auto&) { takePraise(*praised); });
}

void FeaturedBookReviewsCell::takePraise(ArticleContent& praised) {
    praised.isPraise = 1;
    ++praised.praiseNum;
    if (shown && &praised == shown->review.get()) {
        countersView->celebratePraise();
        countersView->showPraise(praised.praiseNum, true);
    }
    const auto change = make<BarNotificationModel>();
    change->barID = QString::number(praised.barId);
    change->postID = QString::number(praised.mediaDigestId);
    change->praiseCount = praised.praiseNum;
    NotificationCenter::shared().post(PraiseCommenSuccessNotification, change.get());
}

#include "moc_FeaturedBookReviewsCell.cpp"
