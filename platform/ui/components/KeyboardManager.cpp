#include "platform/ui/components/KeyboardManager.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIWindow.h"

namespace {
constexpr double keyboardLiftSeconds = 0.25;

// The page's or the pop-up's outermost view.
UIView* viewBelowWindow(UIView* view) {
    while (view->superview() && view->superview() != view->window())
        view = view->superview();
    return view;
}
}

KeyboardManager& KeyboardManager::shared() {
    static const Ref<KeyboardManager> manager = make<KeyboardManager>();
    return *manager;
}

KeyboardManager::KeyboardManager() {
    for (const QString& name :
         {UITextFieldTextDidBeginEditingNotification, UITextViewTextDidBeginEditingNotification,
          UIKeyboardWillChangeFrameNotification, UIKeyboardWillHideNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { adjust(); });
}

void KeyboardManager::setEnabled(bool isEnabled) {
    enabled = isEnabled;
    adjust();
}

void KeyboardManager::disableInViewControllerClass(const QMetaObject& pageClass) {
    if (!disabledClasses.contains(&pageClass)) disabledClasses << &pageClass;
}

bool KeyboardManager::looksAfter(const UIView& input) const {
    for (const UIResponder* responder = &input; responder; responder = responder->nextResponder()) {
        for (const QMetaObject* pageClass : disabledClasses) {
            if (responder->metaObject()->inherits(pageClass)) return false;
        }
    }
    return enabled && input.window();
}

void KeyboardManager::adjust() {
    const UIKeyboard& keyboard = UIKeyboard::shared();
    auto* input = qobject_cast<UIView*>(UIResponder::firstResponder());
    const bool covers = input && keyboard.isShown() && keyboard.height() > 0 && looksAfter(*input);
    if (!covers && !lifted) return;
    UIView::animate(keyboardLiftSeconds, 0, UIView::AllowUserInteraction, [&] {
        if (lifted) std::exchange(lifted, nullptr)->setTransform({});
        if (!covers) return;
        const QRectF place = input->convertRectToView(input->bounds(), nullptr);
        const double overlap = place.bottom() + keyboardDistanceFromTextField - keyboard.frame().top();
        const double lift = std::min({overlap, keyboard.height(), place.top()});
        if (lift <= 0) return;
        lifted = viewBelowWindow(input);
        lifted->setTransform(QTransform::fromTranslate(0, -lift));
    });
}

#include "moc_KeyboardManager.cpp"
