/*
 * Fits the view's height to its text through one height constraint, measured anew after each
 * layout and each text change.
 */
#include "app/Reader/Comment/ZQReaderCommentTextView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderCommentTextView)

ZQReaderCommentTextView::ZQReaderCommentTextView() : heightConstraint(heightAnchor() == 36) {
    NSLayoutConstraint::activate({heightConstraint});
    setTextAlignment(NSTextAlignment::Justified);
    connect(this, &UITextView::textChanged, this, &ZQReaderCommentTextView::refreshData);
}

void ZQReaderCommentTextView::layoutSubviews() {
    UITextView::layoutSubviews();
    refreshData();
}

void ZQReaderCommentTextView::refreshData() {
    // Before the first layout there is no width to wrap the text in.
    if (width() <= 0) return;
    const double line = font().lineHeight();
    const double needed = sizeThatFits({width(), 0}).height();
    // A line height of 20 keeps the result between 50 and 104.
    const double wanted = std::ceil(std::clamp(needed, 2 * line + 10, 5 * line + 4));
    // A changed constraint brings another layout, which calls this again; leaving an equal height
    // alone ends that circle.
    if (wanted != heightConstraint->constant()) heightConstraint->setConstant(wanted);
}

#include "moc_ZQReaderCommentTextView.cpp"
