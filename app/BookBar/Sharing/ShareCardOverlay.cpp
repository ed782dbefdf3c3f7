/*
 * Lays a dimmed layer over the window with a share card on it, which goes away on a tap beside the
 * card or on its cancel button.
 */
#include "app/BookBar/Sharing/ShareCardOverlay.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"

ShareCardOverlay::ShareCardOverlay(const Ref<ZQKXShareView>& card, UIWindow& window)
    : UIView(window.bounds()) {
    const auto dimming = make<UIView>(bounds());
    dimming->setBackgroundColor(QColor::fromRgbF(0, 0, 0, 0.6));
    dimming->addGestureRecognizer(
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { close(); }));
    addSubview(dimming);
    card->showIn(*this);
    // The card is shown inside this view, so a strong reference back would keep both alive.
    card->cancelBlock = [self = QPointer(this)] {
        if (self) self->close();
    };

    const auto lift = [card = card.get()](double height) {
        // Sets the whole transform and doesn't add to it: repeated show notices leave the card 150
        // up, and 0 puts it back.
        return [=](const Notification&) { card->setTransform(QTransform::fromTranslate(0, -height)); };
    };
    NotificationCenter::shared().addObserver(card.get(), UIKeyboardWillShowNotification, lift(150));
    NotificationCenter::shared().addObserver(card.get(), UIKeyboardWillHideNotification, lift(0));
}

void ShareCardOverlay::close() {
    // Ends the input while the card is still in the window.
    endEditing();
    removeFromSuperview();
}

#include "moc_ShareCardOverlay.cpp"
