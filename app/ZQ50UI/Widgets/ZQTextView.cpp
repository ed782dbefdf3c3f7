/*
 * Ties the height of a comment box to the number of lines in it. Changes of the text and of the
 * content size both lead to changeHeight(), which works out a height and hands it to the
 * textHeight constraint. Without that constraint nothing is resized and the block is not called.
 */
#include "app/ZQ50UI/Widgets/ZQTextView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQTextView)

namespace {
constexpr double oneLine = 27;
constexpr double growing = 0.3; // seconds
}

ZQTextView::ZQTextView(const QRectF& frame) : PlaceholderTextView(frame) {
    setPlaceholder("我有重要的见解！");
    setAllowsUndo(false);
    setScrollIndicatorInsets(makeInsets(0, -1, 0, 1));
    setTextContainerInset(makeInsets(5, 0, 5, 0));
    connect(this, &UIScrollView::contentSizeChanged, this, &ZQTextView::changeHeight);
    connect(this, &UITextView::textChanged, this, &ZQTextView::changeHeight);
}

void ZQTextView::changeHeight() {
    if (!textHeight) return;
    // The inner max keeps the upper bound from falling below 1, for which std::clamp is undefined.
    const int lines = std::clamp(numberOfLines(), 1, std::max(1, maximumNumberOfLines));
    const double lineHeight = font().lineHeight();
    const UIEdgeInsets room = contentInset();
    // With a line height of 20 and no insets, three lines give 27 - 20 + 60 = 67.
    const double height =
        lines == 1 ? oneLine
                   : oneLine - lineHeight + std::round(lines * lineHeight) + room.top() + room.bottom();
    const double wanted = std::round(std::max(height, oneLine));
    // One edit can bring both signals; the second finds the height already set and ends here.
    if (wanted == textHeight->constant()) return;
    textHeight->setConstant(wanted);
    UIView::animate(growing, [this] {
        if (superview()) superview()->layoutIfNeeded();
    });
    setContentOffset({0, std::max(0.0, contentSize().height() - wanted)}, false); // the last line shows
    if (getTextHeightBlock) getTextHeightBlock(wanted);
}

QSizeF ZQTextView::intrinsicContentSize() const { return {noIntrinsicMetric, oneLine}; }

#include "moc_ZQTextView.cpp"
