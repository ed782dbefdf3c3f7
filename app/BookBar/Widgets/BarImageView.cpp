/*
 * The constructor lays a half-transparent strip with white text over the lowest 22 points of the
 * picture.
 */
#include "app/BookBar/Widgets/BarImageView.h"

BarImageView::BarImageView(const QRectF& frame) : UIImageView(frame) {
    label->setBackgroundColor(QColor::fromRgbF(0, 0, 0, 0.5));
    label->setTextColor(Qt::white);
    label->setFont(UIFont::systemFontOfSize(12));
    // Otherwise the label's autoresizing mask would turn into constraints that clash with those
    // below.
    label->setTranslatesAutoresizingMaskIntoConstraints(false);
    addSubview(label);
    NSLayoutConstraint::activate({label->leftAnchor() == leftAnchor(), label->rightAnchor() == rightAnchor(),
                                  label->bottomAnchor() == bottomAnchor(), label->heightAnchor() == 22});
}

#include "moc_BarImageView.cpp"
