/*
 * Hands the text of the search field to the delegate on a press of the button or as soon as the
 * field becomes empty, after which the keyboard is dismissed with a short delay.
 */
#include "app/BookBar/Mine/TopSearchBarView.h"

#include "platform/core/Classes.h"
#include "platform/core/Queue.h"

REGISTER_CLASS(TopSearchBarView)

void TopSearchBarView::awakeFromNib() {
    UIView::awakeFromNib();
    searchBar->delegate = this;
}

void TopSearchBarView::rightButtonPress() {
    if (delegate) delegate->searchButtonPress(searchBar->text());
}

void TopSearchBarView::searchBarTextDidChange(UISearchBar*, const QString& text) {
    if (!text.isEmpty()) return;
    rightButtonPress();
    mainQueueAfter(0.1, this, [this] { searchBar->resignFirstResponder(); });
}

#include "moc_TopSearchBarView.cpp"
