/*
 * Shows a review with its author, its counters and, where there is one, the book it is about.
 * setModel() keeps the pair that is shown, and the tap handlers later read from it. Taps on the
 * author and the book go to the page as events, while praise is sent from here.
 */
#include "app/Home/SubHome/FeaturedBookReviewsCell.h"

#include "app/Home/SubHome/ModuleCells.h"
#include "app/Services/Posting/Praising.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(FeaturedBookReviewsCell)

void FeaturedBookReviewsCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // Connected once per cell rather than in setModel(), which runs again on reuse and would add a
    // further handler each time.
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
    nameLabel->setText(shownName(review.userBaseInfo->nickName));
    // A review without a book gets an empty BookInfo, so showBook() clears whatever a reused cell
    // showed before.
    showBook(shown->book ? shown->book : make<BookInfo>());
    countersView->showCounts(*review.deeds);
}

void FeaturedBookReviewsCell::showBook(const Ref<BookInfo>& book) {
    setCollapsed(bookCoverView.get(), book->coverPic.isEmpty());
    bookCoverView->setHidden(book->coverPic.isEmpty());
    bookCoverView->setFlagHidden(true);
    // The suffix is taken out of the address, so "a_cover.jpg" loads "a.jpg". The replacement
    // works on a copy and leaves the model as it was.
    bookCoverView->setImageWithURL(QString(book->coverPic).replace("_cover.", "."),
                                   UIImage::imageNamed("bookcover-168x240"));
    // A title "X" gives "评论 <X>", with the leading word in the tertiary colour. Without a title
    // the line is empty and, below, takes no taps.
    const QString line = book->title.isEmpty() ? QString() : QString("评论 <%1>").arg(book->title);
    bookNameLabel->setAttributedText(ZQAttributedStringWithColor(line, "评论", Look::tertiary()));
    bookNameLabel->setUserInteractionEnabled(!line.isEmpty());
}

void FeaturedBookReviewsCell::toAuthor() { notifyEvent(SubHomeEvent::Reviewer, nameLabel, shown->review); }
void FeaturedBookReviewsCell::toBookdetail() {
    notifyEvent(SubHomeEvent::ReviewedBook, bookCoverView, shown->book);
}

// The celebration runs only if sendPraise() returns true. It gets the same deeds object that the
// counters were filled from.
void FeaturedBookReviewsCell::praise() {
    if (sendPraise(shown->review->deeds)) countersView->celebratePraise();
}

#include "moc_FeaturedBookReviewsCell.cpp"
