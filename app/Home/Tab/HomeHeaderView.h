/*
 * Joins a carousel to a list of books and acts as its delegate. Setting the items reloads the
 * carousel, which then asks back for the number, the views and their places; its events leave as
 * signals that carry at most an index into items().
 */
#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/components/CarouselView.h"

// Covers fanned out around the one in the middle, which a tap selects.
class HomeHeaderView : public UIView, public CarouselViewDelegate {
    Q_OBJECT
public:
    using Books = QList<Ref<ZQEBook>>;

    HomeHeaderView();

    const Books& items() const { return books; }
    void setItems(const Books& items);
    // The size of the middle cover; it depends on the screen, not on the books.
    QRectF headerViewCellFrame() const;
    QSizeF intrinsicContentSize() const override;

    Q_SIGNAL void itemSelected(int index);
    // Carries no index: listeners read it from the carousel.
    Q_SIGNAL void currentItemChanged();

    const Ref<CarouselView> carousel = make<CarouselView>();

    void layoutSubviews() override;
    CarouselPlace carouselPlaceForOffset(CarouselView*, double offset) override;

private:
    int numberOfItemsInCarousel(CarouselView*) override { return books.size(); }
    Ref<UIView> carouselViewForItem(CarouselView*, int index, const Ref<UIView>& reusableView) override;
    void carouselDidSelectItem(CarouselView*, int index) override;
    void carouselCurrentItemDidChange(CarouselView*) override { emit currentItemChanged(); }

    Books books;
};
