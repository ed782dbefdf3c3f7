#pragma once

#include "platform/ui/popover/PopoverController.h"

// Announced by the notification center, without an object, after the chosen item's action.
inline const QString UIMenuControllerDidHideMenuNotification = "UIMenuControllerDidHideMenuNotification";

struct UIMenuItem {
    QString title;
    std::function<void()> action;
};

// The edit menu: a dark strip of commands that points at what they are about. A touch beside it closes it.
//     UIMenuController::sharedMenuController().showMenu(this, {{"删除", [this] { remove(); }}}, rect, table);
class UIMenuController : public Object, public PopoverControllerDelegate {
    Q_OBJECT
public:
    static UIMenuController& sharedMenuController();

    // No action runs once the owner has gone.
    void showMenu(QObject* owner, const QList<UIMenuItem>& items, const QRectF& targetRect, UIView* view);
    void hideMenu(bool animated);
    bool isMenuVisible() const { return popover && popover->isPopoverVisible(); }

private:
    UIMenuController() { retain(); }
    Ref<UIView> makeStrip(QObject* owner, const QList<UIMenuItem>& items);
    void popoverControllerDidDismiss(PopoverController*) override;

    Ref<PopoverController> popover;
};
