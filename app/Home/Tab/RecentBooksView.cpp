/*
 * Shows the books read last as a fan of covers with the current title below, or another view if
 * there are none. configureHeaderWithInfo refills it and tries to keep the reader's place; moving
 * the carousel updates the title, and a tap on the middle cover leaves as bookChosen. The
 * remaining methods lead to other pages.
 */
#include "app/Home/Tab/RecentBooksView.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/MyLists.h"
#include "app/Links/UserPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(RecentBooksView)

RecentBooksView::RecentBooksView() {
    // The view must be loaded first, since the lines below use the carousel from it.
    loadView();
    headerCarouselView->carousel->scrollSpeed = 0.7;
    connect(headerCarouselView.get(), &HomeHeaderView::currentItemChanged, this,
            &RecentBooksView::showBookName);
    connect(headerCarouselView.get(), &HomeHeaderView::itemSelected, this, [this](int index) {
        if (const auto book = bookAt(index)) emit bookChosen(book);
    });
}

void RecentBooksView::configureHeaderWithInfo(const HomeHeaderView::Books& books) {
    hasReadHistoryView->setHidden(books.isEmpty());
    noReadHistoryView->setHidden(!books.isEmpty());

    // Id and time of reading, in order, identify what is shown. A book read again changes its
    // time, and the list then counts as new.
    decltype(shownReadings) readings;
    for (const auto& book : books)
        readings << std::pair(book->bookId, double(book->lastReadTime));
    const bool isUnchanged = std::exchange(shownReadings, readings) == readings;
    CarouselView& carousel = *headerCarouselView->carousel;
    // The place is read before setItems reloads the carousel.
    const int kept = isUnchanged ? carousel.currentItemIndex() : 0;
    headerCarouselView->setItems(books);
    carousel.scrollEnabled = books.size() > 1;
    // Otherwise the middle book is taken: index 3 of seven, 1 of four. With no books, -1 / 2 is
    // cut to 0.
    carousel.scrollToItemAtIndex(kept ? kept : (books.size() - 1) / 2, false);
    // Called directly, because the same index may now stand for another book.
    showBookName();
}

// The height follows the items last set, so it is to be asked after configureHeaderWithInfo.
double RecentBooksView::wantedHeight() const { return headerCarouselView->items().isEmpty() ? 176 : 248; }

void RecentBooksView::showBookName() {
    const auto book = bookAt(headerCarouselView->carousel->currentItemIndex());
    bookNameLabel->setText(book ? QString("《%1》").arg(book->name) : QString());
}

void RecentBooksView::openBookStore() { ZQRoute::route().popToBookStore(); }
void RecentBooksView::goToBookShelft() { ZQRoute::route().popToBookShelf(); }
void RecentBooksView::openMyScoreVC() { MyLists::openPoints(); }

void RecentBooksView::goToSignin() {
    // The page opens only for a user who is already signed in.
    if (isSignedInOrLogIn()) openDailySignIn();
}

#include "moc_RecentBooksView.cpp"
