#pragma once

#include "platform/ui/popover/PopoverController.h"

class UIButton;

struct ZQMenuItem {
    QString title;
    std::function<void()> action;
    bool dismissMenuAfterClickThis = true; // otherwise only its button is disabled
    bool selected = false;                 // it is in effect already, and can't be chosen
};

// The reader's own menu: a dark row of buttons that points at a passage, with room for a view below them.
// A touch on the view that it points into closes it, and goes on to that view; so do keys, but the menu
// stays.
class ZQNoteMenuViewController : public UIViewController, public PopoverControllerDelegate {
    Q_OBJECT
public:
    static ZQNoteMenuViewController& sharedMenuController();

    // Both last until the menu has hidden. No action runs once its target has gone.
    void setMenuItems(const QList<ZQMenuItem>& items, QObject* actionTarget);
    void setContentView(const Ref<UIView>& view);

    void showMenu(const QRectF& targetRect, UIView* view, PopoverArrow arrow);
    void hideMenu(bool animated);
    bool isMenuVisible() const { return popover->isPopoverVisible(); }

    bool keyPressed(QKeyEvent& event) override;

private:
    ZQNoteMenuViewController();
    void addButton(const ZQMenuItem& item, const QRectF& frame);
    void buttonClicked(UIButton& button, ZQMenuItem item);
    void notifyMenuDismiss();
    void popoverControllerDidDismiss(PopoverController*) override { notifyMenuDismiss(); }

    Ref<PopoverController> popover;
    const Ref<UIView> buttonRow = make<UIView>();
    Ref<UIView> contentView;
    QPointer<QObject> menuActionTarget;
};
