/*
 * Fills the parts common to post rows and turns touches on author and pictures into cell events.
 * setModel keeps the post first, since showTexts and a subclass's showBody read it through post().
 */
#include "app/Shared/Posts/PostRowCell.h"

#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/components/Collapsible.h"

void PostRowCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    connect(authorView.get(), &PostAuthorView::authorTapped, this,
            [this](UIGestureRecognizer* tap) { notifyEvent(Author, Ref(tap)); });
}

void PostRowCell::setModel(const QVariant& model) {
    const auto post = refIn<BarPostListModel>(model);
    if (!post) return;
    ZQ50TableViewCell::setModel(model);
    shownPost = post;
    if (headGraryView) setCollapsed(headGraryView.get(), post->isFirstNormalPostCell);
    if (commentTitle) showTexts();
    showBody();
    // A template cell serves only for measuring, so it needs neither the author nor a subscription
    // to the counts.
    if (isTemplateLayoutCell) return;
    authorView->showPost(post);
    countersView->showPost(post);
}

void PostRowCell::showTexts() {
    commentTitle->setText(titleOfPost());
    setCollapsed(commentTitle.get(), titleOfPost().isEmpty());
    if (post()->isResolve) {
        NSAttributedString text =
            attributedStringWithAttachment({UIImage::imageNamed("resolved"), {0, 0, 25, 10}});
        // The space keeps the text off the badge.
        text.append(NSAttributedString(" " + post()->content));
        commentContent->setAttributedText(text);
    } else {
        commentContent->setText(post()->content);
    }
    // A resolved post without text keeps its label, which still has the badge to show.
    setCollapsed(commentContent.get(), post()->content.isEmpty() && !post()->isResolve);
}

void PostRowCell::tapImage(Event event, int index, const UIView& view) {
    const QRectF frame = view.convertRectToView(view.bounds(), this);
    // The block takes the tap over entirely; the page gets no event.
    if (tapImageBlock) return tapImageBlock(this, index, frame);
    notifyEvent(event, QVariantMap{{"imageUrls", post()->imgList}, {"selectedIndex", index}}, index, frame);
}

#include "moc_PostRowCell.cpp"
