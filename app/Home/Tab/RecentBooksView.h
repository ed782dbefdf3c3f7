#pragma once

#include "app/Home/Tab/HomeHeaderView.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UILabel.h"

// The head of the home tab: the books read last or, before there are any, ways to come by some.
class RecentBooksView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIView>, hasReadHistoryView)
    FIELD(Ref<UIView>, noReadHistoryView)
    FIELD(Ref<HomeHeaderView>, headerCarouselView)
    FIELD(Ref<UILabel>, bookNameLabel)
public:
    RecentBooksView();

    void configureHeaderWithInfo(const HomeHeaderView::Books& books); // the newest stands in the middle
    double wantedHeight() const;

    Q_SIGNAL void bookChosen(const Ref<ZQEBook>& book);

    Q_SLOT void openBookStore();
    Q_SLOT void goToSignin();
    Q_SLOT void goToBookShelft();
    Q_SLOT void openMyScoreVC();

private:
    Ref<ZQEBook> bookAt(int index) const { return headerCarouselView->items().value(index); }
    void showBookName();

    QList<std::pair<QString, double>> shownReadings; // each book's id, and when it was read
};
