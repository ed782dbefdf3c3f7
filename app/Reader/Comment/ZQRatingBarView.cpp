/*
 * Turns taps and drags over five stars into a rating from 0 to 5. Both end in displayRating, which
 * stores the number, redraws the stars and emits ratingChanged, also when code calls it.
 * isIndicator blocks the touches but not such calls.
 */
#include "app/Reader/Comment/ZQRatingBarView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIEvent.h"
#include "platform/ui/UITapGestureRecognizer.h"

REGISTER_CLASS(ZQRatingBarView)

ZQRatingBarView::ZQRatingBarView() {
    for (int i = 0; i < 5; ++i) {
        const auto star = make<UIImageView>(UIImage::imageNamed("star"));
        star->setUserInteractionEnabled(true); // each for itself, as the keyboard reaches them
        star->accessibilityLabel = QString("%1星").arg(i + 1);
        star->addGestureRecognizer(make<UITapGestureRecognizer>(this, [this, i](UIGestureRecognizer&) {
            if (!isIndicator) displayRating(i + 1);
        }));
        stars << star;
        addSubview(star);
    }
    // Sent from the constructor, this first signal has no listener yet.
    displayRating(int(stars.size()));
}

void ZQRatingBarView::layoutSubviews() {
    UIView::layoutSubviews();
    // Six equal gaps surround the five stars: a width of 160 with stars of 20 gives gaps of 10 and
    // stars at 10, 40, 70, 100 and 130.
    const double side = stars.first()->width(), gap = (width() - stars.size() * side) / (stars.size() + 1);
    for (int i = 0; i < stars.size(); ++i)
        stars[i]->setOrigin({gap + i * (gap + side), (height() - stars[i]->height()) / 2});
}

void ZQRatingBarView::displayRating(int rating) {
    rating_ = rating;
    for (int i = 0; i < stars.size(); ++i)
        stars[i]->setImage(UIImage::imageNamed(i < rating ? "star_hover-3" : "star"));
    emit ratingChanged(rating);
}

void ZQRatingBarView::rateAt(const UITouches& touches) {
    if (isIndicator) return;
    const double x = touches.first()->locationInView(this).x();
    const int reached = int(std::ranges::count_if(stars, [x](const auto& star) { return star->x() < x; }));
    // With those stars, x = 75 has passed three left edges and gives 3, and x = 5 still gives 1.
    // Zero takes a finger beyond either side.
    const int rating = x < 0 || x > width() ? 0 : std::max(1, reached);
    if (rating != rating_) displayRating(rating);
}

#include "moc_ZQRatingBarView.cpp"
