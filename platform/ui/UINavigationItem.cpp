/*
 * Stores what a bar shows for a page and emits a signal after each set, also when the value is the
 * same. The single-item setters go through the list setters.
 */
#include "platform/ui/UINavigationItem.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(UINavigationItem)

void UINavigationItem::setTitle(const QString& title) {
    title_ = title;
    emit titleChanged();
}

void UINavigationItem::setTitleView(const Ref<UIView>& view) {
    titleView_ = view;
    emit titleViewChanged();
}

void UINavigationItem::setLeftBarButtonItems(const Items& items) {
    leftItems = items;
    emit leftBarButtonItemsChanged();
}

void UINavigationItem::setRightBarButtonItems(const Items& items) {
    rightItems = items;
    emit rightBarButtonItemsChanged();
}

void UINavigationItem::setLeftBarButtonItem(const Ref<UIBarButtonItem>& item) {
    setLeftBarButtonItems(item ? Items{item} : Items{});
}

void UINavigationItem::setRightBarButtonItem(const Ref<UIBarButtonItem>& item) {
    setRightBarButtonItems(item ? Items{item} : Items{});
}

void UINavigationItem::setHidesBackButton(bool hides) {
    hidesBack = hides;
    // The back button takes the same place as the left items, so both share one signal.
    emit leftBarButtonItemsChanged();
}

#include "moc_UINavigationItem.cpp"
