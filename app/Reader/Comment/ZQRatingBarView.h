#pragma once

#include "platform/ui/UIImageView.h"

// Five stars that a finger sets. It begins with all of them.
class ZQRatingBarView : public UIView {
    Q_OBJECT
    FIELD(bool, isIndicator) // it only shows
public:
    ZQRatingBarView();

    int rating() const { return rating_; }
    void displayRating(int rating);
    Q_SIGNAL void ratingChanged(int rating);

    void layoutSubviews() override;
    void touchesBegan(const UITouches&, const UIEvent&) override {}
    void touchesMoved(const UITouches& touches, const UIEvent&) override { rateAt(touches); }
    void touchesEnded(const UITouches& touches, const UIEvent&) override { rateAt(touches); }

private:
    void rateAt(const UITouches& touches);

    QList<Ref<UIImageView>> stars;
    int rating_ = 0;
};
