/*
 * Draws one recent book as four layers: shadow, cover and two flags, added in that order so that
 * the flags lie on top. showBook changes the content and layoutSubviews the frames, so a view can
 * be given another book without being rebuilt.
 */
#include "app/Home/Tab/HomeHeaderCoverView.h"

#include "app/Home/Tab/CoverFlags.h"

namespace {
constexpr QMarginsF aroundCover{5, 5, 5, 5};
constexpr QMarginsF shadowMargins{9, 6, 9, 11}; // of its image

void showCoverFlag(UIImageView& view, const QString& name) {
    // The image is cleared as well as hidden, so a reused view keeps nothing of the book before.
    view.setHidden(name.isEmpty());
    view.setImage(name.isEmpty() ? UIImage() : UIImage::imageNamed(name));
}
}

HomeHeaderCoverView::HomeHeaderCoverView(const QRectF& frame) : UIView(frame) {
    shadowView->setImage(UIImage::imageNamed("shadow-259x362"));
    coverView->setBackgroundColor(Qt::white);
    coverView->setClipsToBounds(true);
    flagBottomImageView->setClipsToBounds(true);
    for (const auto& part : QList<Ref<UIView>>{shadowView, coverView, flagImageView, flagBottomImageView})
        addSubview(part);
}

void HomeHeaderCoverView::showBook(const ZQEBook& book) {
    accessibilityLabel = book.name + "的封面";
    coverView->showBook(book);
    showCoverFlag(*flagImageView, imageNameOfStatus(book));
    showCoverFlag(*flagBottomImageView, imageNameOfStatusBottom(book));
}

void HomeHeaderCoverView::layoutSubviews() {
    UIView::layoutSubviews();
    // inner is the part of the shadow image that the cover fills. The image is stretched until
    // that part matches the view, then drawn in by the same 5 points as the cover. If inner is 100
    // wide and the view 150, the scale is 1.5 and the left edge lies at -13.5 + 5 = -8.5.
    const QSizeF image = shadowView->image().size(), inner = image.shrunkBy(shadowMargins);
    const double sx = width() / inner.width(), sy = height() / inner.height();
    shadowView->setFrame(QRectF(-shadowMargins.left() * sx, -shadowMargins.top() * sy, image.width() * sx,
                                image.height() * sy) -
                         aroundCover);
    coverView->setFrame(bounds() - aroundCover);
    flagImageView->setFrame({3, 3, 40, 40});
    // The flag ends 5 above the lower edge, level with the cover's bottom left corner.
    flagBottomImageView->setFrame({5, height() - 17, 30, 12});
}

#include "moc_HomeHeaderCoverView.cpp"
