#include "app/Shared/Sharing/Card/ShareCardOverlay.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"

ShareCardOverlay::ShareCardOverlay(const Ref<ZQKXShareView>& card, UIWindow& window)
    : UIView(window.bounds()), card(card) {
    const auto dimming = make<UIView>(bounds());
    dimming->setBackgroundColor(QColor::fromRgbF(0, 0, 0, 0.6));
    dimming->addGestureRecognizer(
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { close(); }));
    addSubview(dimming);
    setWayOut(*this, this, [this] { close(); });
    card->showIn(*this);
    card->cancelBlock = [self = QPointer(this)] {
        if (self) self->close();
    };

    const auto follow = [card = card.get()](const Notification& keyboard) {
        const bool isCovered = keyboard.name == UIKeyboardWillShowNotification &&
                               keyboard.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height() > 0;
        card->setTransform(QTransform::fromTranslate(0, isCovered ? -150 : 0));
    };
    for (const QString& name : {UIKeyboardWillShowNotification, UIKeyboardWillHideNotification})
        NotificationCenter::shared().addObserver(card.get(), name, follow);
}

void ShareCardOverlay::close() {
    endEditing();
    removeFromSuperview();
}

#include "moc_ShareCardOverlay.cpp"
