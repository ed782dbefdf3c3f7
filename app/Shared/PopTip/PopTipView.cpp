/*
 * Keeps one bubble, loaded from its nib at first use, and places it beside an anchor. The text is
 * set first, because both the side and the size depend on it.
 */
#include "app/Shared/PopTip/PopTipView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(PopTipView)

PopTipView& PopTipView::sharePopTip() {
    static const auto* kept = new Ref<PopTipView>(UINib::view<PopTipView>("PopTipView"));
    return **kept;
}

void PopTipView::show(const QString& text, const QRectF& anchor, UIView& overlay) {
    constexpr double sideways = 14, overlap = 6, padding = 18;
    contentLabel->setText(text);
    const double textWidth = contentLabel->intrinsicContentSize().width();
    // With an anchor at 200 and a text 80 wide, the right end is 200 + 14 + 80 + 18 = 312, which
    // fits an overlay 320 wide; a text 100 wide reaches 332 and opens to the left.
    const bool opensRight =
        overlay.bounds().contains(anchor.topLeft() + QPointF(sideways + textWidth + padding, overlap));
    backgroundImageView->setImage(UIImage::imageNamed(opensRight ? "popTipR" : "popTipL"));

    QRectF place({}, systemLayoutSizeFitting());
    place.moveBottom(anchor.top() + overlap);
    opensRight ? place.moveLeft(anchor.left() + sideways) : place.moveRight(anchor.right() - sideways);
    setFrame(place);
    overlay.addSubview(Ref<UIView>(this));
}

#include "moc_PopTipView.cpp"
