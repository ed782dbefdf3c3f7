#pragma once

#include "platform/ui/components/StarRatingView.h"

// The application's stars, 14 points high unless they are given a size. The page sets the value.
class ZQ50RatingView : public StarRatingView {
    Q_OBJECT
public:
    ZQ50RatingView() : ZQ50RatingView(QRectF()) {}
    explicit ZQ50RatingView(const QRectF& frame);
};
