/*
 * Fills, shows and empties one popover menu that all callers share. A caller sets the items and
 * perhaps a content view, then shows the menu; a tap goes through buttonClicked, which hides the
 * menu or disables the button before the action runs. Closing by hideMenu and closing by the
 * popover itself both end in notifyMenuDismiss, which empties the menu and posts the notification.
 */
#include "app/Reader/Notes/ZQNoteMenuViewController.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/popover/UIMenuController.h"

namespace {
constexpr double menuWidth = 300;
constexpr double menuRowHeight = 40;
const QColor menuColor(37, 37, 37);
const QColor menuEdge(95, 95, 95); // a page at night is as dark
const QColor chosenItemColor(192, 21, 27);
}

ZQNoteMenuViewController& ZQNoteMenuViewController::sharedMenuController() {
    static auto* menu = ::new ZQNoteMenuViewController;
    return *menu;
}

ZQNoteMenuViewController::ZQNoteMenuViewController() {
    // The static pointer holds no reference, so the menu takes one on itself and isn't destroyed
    // when a passing Ref lets go.
    retain();
    setView(make<UIView>());
    view()->setBackgroundColor(menuColor);
    buttonRow->setFrame({0, 0, menuWidth, menuRowHeight});
    view()->addSubview(buttonRow);

    popover = make<PopoverController>(this);
    popover->delegate = this;
    popover->dismissesOnTapOutside = false;
    popover->dismissesOnPassthroughTap = true;
    PopoverTheme& theme = popover->theme;
    theme.arrowHeight = 15;
    theme.arrowBase = 30;
    theme.fillColor = menuColor;
    theme.strokeColor = menuEdge;
    theme.shadowColor = QColor(0, 0, 0, 191);
    // Gives the popover its first size, 300 by 40, so it has to come after the popover is made.
    setContentView(nullptr);
}

void ZQNoteMenuViewController::setMenuItems(const QList<ZQMenuItem>& items, QObject* actionTarget) {
    menuActionTarget = actionTarget;
    buttonRow->removeAllSubviews();
    for (qsizetype i = 0; i < items.size(); ++i) {
        // The items share the width evenly: four get 75 each, with lines at 75, 150 and 225. An
        // empty list never gets here, so nothing is divided by 0.
        const double width = menuWidth / items.size();
        addButton(items[i], {i * width, 0, width, menuRowHeight});
        if (i == 0) continue;
        const auto line = make<UIView>(QRectF(i * width, 5, Look::hairline, menuRowHeight - 10));
        line->setBackgroundColor({111, 111, 111});
        buttonRow->addSubview(line);
    }
}

void ZQNoteMenuViewController::addButton(const ZQMenuItem& item, const QRectF& frame) {
    const auto button = make<UIButton>();
    button->setFrame(frame);
    button->setTitle(item.title);
    button->setFont(UIFont::systemFontOfSize(14));
    button->setTitleColor(Qt::white);
    button->setHighlightedTitleColor(chosenItemColor);
    button->setDisabledTitleColor(chosenItemColor);
    button->setEnabled(!item.selected);
    button->addTarget(
        this, [this, item, pressed = button.get()] { buttonClicked(*pressed, item); },
        UIControl::TouchUpInside);
    buttonRow->addSubview(button);
}

// The item is taken by value because hiding can empty the row, and with it the button whose
// handler holds the original.
void ZQNoteMenuViewController::buttonClicked(UIButton& button, ZQMenuItem item) {
    // Copied before hideMenu, since notifyMenuDismiss sets menuActionTarget to null. The copy
    // still turns null if the target itself is destroyed.
    const QPointer<QObject> target = menuActionTarget;
    item.dismissMenuAfterClickThis ? hideMenu(true) : button.setEnabled(false);
    if (target) item.action();
}

void ZQNoteMenuViewController::setContentView(const Ref<UIView>& newView) {
    if (contentView) contentView->removeFromSuperview();
    contentView = newView;
    // A content view 120 high makes the popover 160 high; without one only the row's 40 remain.
    popover->setPopoverContentSize({menuWidth, menuRowHeight + (contentView ? contentView->height() : 0)});
    if (!contentView) return;
    contentView->setOrigin({0, menuRowHeight});
    view()->addSubview(contentView);
}

void ZQNoteMenuViewController::showMenu(const QRectF& targetRect, UIView* view, PopoverArrow arrow) {
    if (isMenuVisible()) return;
    popover->passthroughViews = {view};
    popover->presentPopoverFromRect(targetRect, view, arrow, true);
}

void ZQNoteMenuViewController::hideMenu(bool animated) {
    if (isMenuVisible()) popover->dismissPopover(animated, [this] { notifyMenuDismiss(); });
}

bool ZQNoteMenuViewController::keyPressed(QKeyEvent& event) {
    // The list is empty before the first showMenu, and the view may have gone since; in both cases
    // page is null and the key counts as not handled.
    const QPointer<UIView> page = popover->passthroughViews.value(0);
    return page && page->keyPressed(event);
}

void ZQNoteMenuViewController::notifyMenuDismiss() {
    if (isMenuVisible()) return; // it was shown again while it faded
    // Emptying comes before the notification, so that an observer may fill the menu again without
    // losing its new items. It also frees whatever the actions had captured.
    setMenuItems({}, nullptr);
    setContentView(nullptr);
    NotificationCenter::shared().post(UIMenuControllerDidHideMenuNotification);
}

#include "moc_ZQNoteMenuViewController.cpp"
