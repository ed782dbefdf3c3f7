#pragma once

#include "app/ZQ50UI/Bind/ZQ50BindableView.h"
#include "app/ZQ50UI/Input/ZQValidationTextView.h"
#include "platform/core/Subject.h"
#include "platform/ui/components/PopupController.h"

// Asks for one piece of text in a pop-up.
namespace TextPicker {
enum Type { Name, Introduction }; // one line, or several

// Sends the confirmed text as it was typed, or fails when the user cancels. A tap beside the pop-up only
// completes the signal. The settings:
//     "title", "tip", "cancel", "confirm"   what the pop-up says
//     "text"                                what is in it at first
//     "minimum", "prompt_minimum"           the least length, and what is said to a shorter text
//     "maximum", "promp_maximum"            the same for the greatest
//     "returnConfirms"                      in place of a new line
// The last function gets the field, to keep what isn't confirmed yet.
Signal<QString> presentWithType(int type, const QVariantMap& settings,
                                const std::function<void(UITextView& field)>& keep = nullptr);
}

// What the pop-up shows; its model is the settings.
class TextPickerView : public ZQ50BindableView, public PopupControllerDelegate {
    Q_OBJECT
    FIELD(Ref<UIButton>, cancelButton)
    FIELD(Ref<UIButton>, confirmButton)
    FIELD(Ref<ZQValidationTextView>, textView)
    FIELD(Ref<UILabel>, countLabel)
public:
    Signal<QString> completeSignal() const { return subject.signal(); }

    Q_SLOT void cancel();
    Q_SLOT void confirm();

    void awakeFromNib() override;
    void popupControllerDidPresent(PopupController*) override;
    void popupControllerDidDismiss(PopupController*, const QString&) override;

private:
    QVariant setting(const QString& key) const { return model().toMap().value(key); }
    bool returnConfirms() const { return setting("returnConfirms").toBool(); }
    void showSettings();
    void showCount();
    void avoidKeyboard(const QRectF& keyboard);

    Subject<QString> subject{this, Subject<QString>::Replays};
};
