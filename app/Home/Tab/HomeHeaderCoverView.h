#pragma once

#include "app/Services/Library/Covers/BookCoverView.h"

// A recent book in the home tab's header: its cover as the shelf shows it, with a shadow and its flags.
class HomeHeaderCoverView : public UIView {
    Q_OBJECT
public:
    explicit HomeHeaderCoverView(const QRectF& frame);

    void showBook(const ZQEBook& book);
    void layoutSubviews() override;

    const Ref<UIImageView> shadowView = make<UIImageView>();
    const Ref<BookCoverView> coverView = make<BookCoverView>();
    const Ref<UIImageView> flagImageView = make<UIImageView>();
    const Ref<UIImageView> flagBottomImageView = make<UIImageView>();
};
