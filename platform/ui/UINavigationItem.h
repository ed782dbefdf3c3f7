/*
 * Declares the title, title view and bar button items of one page, as properties with change
 * signals, so that a bar can follow them while it shows the page. The single-item properties have
 * no storage of their own: they read the first entry of a list and write a list of at most one.
 */
#pragma once

#include "platform/ui/UIBarButtonItem.h"

// What a navigation bar shows for a page: its title, or a view in its place, and the items beside it.
class UINavigationItem : public Object {
    Q_OBJECT
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY titleChanged)
    Q_PROPERTY(Ref<UIView> titleView READ titleView WRITE setTitleView NOTIFY titleViewChanged)
    Q_PROPERTY(Items leftBarButtonItems READ leftBarButtonItems WRITE setLeftBarButtonItems NOTIFY
                   leftBarButtonItemsChanged)
    Q_PROPERTY(Items rightBarButtonItems READ rightBarButtonItems WRITE setRightBarButtonItems NOTIFY
                   rightBarButtonItemsChanged)
    Q_PROPERTY(Ref<UIBarButtonItem> leftBarButtonItem READ leftBarButtonItem WRITE setLeftBarButtonItem NOTIFY
                   leftBarButtonItemsChanged)
    Q_PROPERTY(Ref<UIBarButtonItem> rightBarButtonItem READ rightBarButtonItem WRITE setRightBarButtonItem
                   NOTIFY rightBarButtonItemsChanged)
    Q_PROPERTY(
        bool hidesBackButton READ hidesBackButton WRITE setHidesBackButton NOTIFY leftBarButtonItemsChanged)
public:
    using Items = QList<Ref<UIBarButtonItem>>;

    UINavigationItem() = default;
    // Sets the field directly, so no titleChanged is emitted.
    explicit UINavigationItem(const QString& title) : title_(title) {}

    const QString& title() const { return title_; }
    void setTitle(const QString& title);
    const Ref<UIView>& titleView() const { return titleView_; }
    void setTitleView(const Ref<UIView>& view);

    // From the edge inwards, on both sides. Items on the left stand in place of the back button.
    const Items& leftBarButtonItems() const { return leftItems; }
    void setLeftBarButtonItems(const Items& items);
    const Items& rightBarButtonItems() const { return rightItems; }
    void setRightBarButtonItems(const Items& items);
    // Null when the list is empty.
    Ref<UIBarButtonItem> leftBarButtonItem() const { return leftItems.value(0); }
    // Replaces the whole list, so other items on that side go as well; null clears it.
    void setLeftBarButtonItem(const Ref<UIBarButtonItem>& item);
    Ref<UIBarButtonItem> rightBarButtonItem() const { return rightItems.value(0); }
    void setRightBarButtonItem(const Ref<UIBarButtonItem>& item);
    // Independent of the left items: setting either leaves the other as it was.
    bool hidesBackButton() const { return hidesBack; }
    void setHidesBackButton(bool hides);

    Q_SIGNAL void titleChanged();
    Q_SIGNAL void titleViewChanged();
    // Also emitted by setHidesBackButton(), so a listener has to look at hidesBackButton() too.
    Q_SIGNAL void leftBarButtonItemsChanged();
    Q_SIGNAL void rightBarButtonItemsChanged();

private:
    QString title_;
    Ref<UIView> titleView_;
    Items leftItems;
    Items rightItems;
    bool hidesBack = false;
};
