/*
 * Puts a strip of buttons into a popover and takes it off the screen again. showMenu builds the
 * strip and a new popover with this object as its delegate. When the user closes it, the popover
 * calls popoverControllerDidDismiss; hideMenu calls that method itself, because a popover does not
 * report a dismissal that the program asked for. Both ways let go of the popover and post the
 * notification.
 */
#include "platform/ui/popover/UIMenuController.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIButton.h"

namespace {
constexpr double menuHeight = 36;
constexpr double menuPadding = 18; // on either side of a title
constexpr double roomForMenu = 70; // with less above its target, the menu lies below
}

UIMenuController& UIMenuController::sharedMenuController() {
    static auto* menu = ::new UIMenuController;
    return *menu;
}

void UIMenuController::showMenu(QObject* owner, const QList<UIMenuItem>& items, const QRectF& targetRect,
                                UIView* view) {
    // With nothing to offer, a menu that is up is closed.
    if (items.isEmpty()) return hideMenu(true);
    const auto page = make<UIViewController>();
    page->setView(makeStrip(owner, items));
    popover = make<PopoverController>(page);
    popover->delegate = this;
    popover->theme.arrowHeight = 9;
    popover->theme.arrowBase = 18;
    popover->theme.cornerRadius = 8;
    popover->theme.fillColor = QColor(30, 30, 32);
    popover->setPopoverContentSize(page->view()->size());
    // Measured in the window. A target whose top is at 70 or further down gets the menu above it,
    // with the arrow pointing down; one at 69 gets it below.
    const bool fitsAbove = view->convertRectToView(targetRect, nullptr).top() >= roomForMenu;
    popover->presentPopoverFromRect(targetRect, view, fitsAbove ? PopoverArrow::Down : PopoverArrow::Up,
                                    true);
}

Ref<UIView> UIMenuController::makeStrip(QObject* owner, const QList<UIMenuItem>& items) {
    const auto strip = make<UIView>();
    double x = 0;
    for (const UIMenuItem& item : items) {
        const auto button = make<UIButton>();
        button->setTitle(item.title);
        button->setFont(UIFont::systemFontOfSize(14));
        button->setTitleColor(Qt::white);
        button->setBackgroundColor(QColor(255, 255, 255, 50), UIControl::Highlighted);
        button->setFrame(
            {x, 0, button->titleLabel()->intrinsicContentSize().width() + 2 * menuPadding, menuHeight});
        const auto choose = [this, owner = QPointer(owner), action = item.action, shownIn = strip.get()] {
            if (owner && action) action();
            // The action may have shown another menu, which has a different strip and stays open.
            // shownIn is compared and not followed.
            if (popover && popover->contentViewController()->view() == shownIn) hideMenu(true);
        };
        button->addTarget(this, choose, UIControl::TouchUpInside);
        strip->addSubview(button);
        if (x > 0) {
            const auto line = make<UIView>(QRectF(x, 0, Look::hairline, menuHeight));
            line->setBackgroundColor(QColor(255, 255, 255, 90));
            strip->addSubview(line);
        }
        // Rounded up so that the next button and its line start on a whole number: a first title
        // 28.4 wide ends its button at 64.4, and the next starts at 65.
        x = std::ceil(button->right());
    }
    strip->setSize({x, menuHeight});
    return strip;
}

void UIMenuController::hideMenu(bool animated) {
    if (!isMenuVisible()) return;
    popover->dismissPopover(animated);
    popoverControllerDidDismiss(popover.get());
}

void UIMenuController::popoverControllerDidDismiss(PopoverController*) {
    popover = nullptr;
    NotificationCenter::shared().post(UIMenuControllerDidHideMenuNotification);
}

#include "moc_UIMenuController.cpp"
