#include "app/ZQ50UI/Labels/ZQ50RatingView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50RatingView)

ZQ50RatingView::ZQ50RatingView(const QRectF& frame) : StarRatingView(frame) {
    setBackgroundColor(Qt::transparent);
    setSpacing(3);
    setEmptyStarImage(UIImage::imageNamed("star_empty"));
    setFilledStarImage(UIImage::imageNamed("star_full"));
}

#include "moc_ZQ50RatingView.cpp"
