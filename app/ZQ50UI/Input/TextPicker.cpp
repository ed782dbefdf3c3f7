/*
 * Shows a pop-up with a text field and turns its outcome into a signal. presentWithType loads the
 * layout for the type, gives the view its settings and hands it to a PopupController as content
 * and delegate. The view then counts the text, checks its length on confirm, and sends or fails
 * its subject. While shown, it moves its panel clear of the keyboard by itself.
 */
#include "app/ZQ50UI/Input/TextPicker.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINib.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(TextPickerView)

namespace {
constexpr double leastKeyboardHeight = 258;

Error textPickerCancelled() { return {"textpicker", -1, "用户取消", {}, {}}; }
}

Signal<QString> TextPicker::presentWithType(int type, const QVariantMap& settings,
                                            const std::function<void(UITextView&)>& keep) {
    static const QMap<int, QString> layouts{{Name, "TextPicker-Name"},
                                            {Introduction, "TextPicker-Introduction"}};
    // An unknown type ends as a cancel does, so the caller needs no case of its own.
    if (!layouts.contains(type)) {
        LogError("can not load view %1", "TextPicker");
        return Signal<QString>::withError(textPickerCancelled());
    }
    const auto view = UINib::view<TextPickerView>(layouts[type]);
    view->setModel(settings);
    // Comes after the settings, since showing those replaces the field's text and would wipe out a
    // restored draft.
    if (keep) keep(*view->textView);

    const auto popup =
        make<PopupController>(NSAttributedString(), QList<Ref<UIView>>{view}, PopupController::Buttons());
    popup->theme.backgroundColor = Qt::white;
    popup->theme.cornerRadius = 5;
    popup->theme.popupStyle = PopupTheme::Centered;
    popup->delegate = view;
    popup->presentPopupControllerAnimated(true);
    const auto close = [shown = popup.get()](const auto&) { shown->dismissPopupControllerAnimated(true); };
    view->completeSignal().subscribe(popup, close, {}, close);
    return view->completeSignal();
}

void TextPickerView::awakeFromNib() {
    ZQ50BindableView::awakeFromNib();
    connect(this, &ZQ50BindableView::modelChanged, this, &TextPickerView::showSettings);
    connect(textView.get(), &UITextView::textChanged, this, &TextPickerView::showCount);
    textView->validate_shouldChangeTextInRangeWithReplacementStringBlock =
        [this](UITextView*, NSRange, const QString& replacement) {
            // Only a lone line break confirms; a pasted text that merely contains one is let in.
            // Returning false keeps the break out of the text.
            if (replacement != "\n" || !returnConfirms()) return true;
            confirm();
            return false;
        };
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const Notification& news) {
        avoidKeyboard(news.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF());
    });
    center.addObserver(this, UIKeyboardDidHideNotification, [this](const Notification&) {
        if (superview()) superview()->setTransform({});
    });
}

void TextPickerView::showSettings() {
    if (model().isNull()) return;
    textView->setText(setting("text").toString());
    textView->maxLength = setting("maximum").toInt();
    if (returnConfirms()) textView->returnKeyType = TextInputTraits::Done;
    showCount();
}

void TextPickerView::showCount() {
    // Marked text is still being composed, so the count waits for its final characters.
    if (textView->markedTextRange()) return;
    const int length = int(textView->textLength(textView->text()));
    countLabel->setText(QString("%1/%2").arg(length).arg(setting("maximum").toInt()));
}

// The desk's keyboard covers nothing.
void TextPickerView::avoidKeyboard(const QRectF& keyboard) {
    UIView* panel = superview();
    if (!panel || keyboard.height() == 0) return;
    // The keyboard is taken to be at least 258 high. With a bottom at 667 and a height of 216, its
    // top counts as 409, so a panel ending at 450 moves up by 41. The frame includes the present
    // transform, so a repeated notification adds only what is still lacking.
    const double offset =
        keyboard.bottom() - std::max(keyboard.height(), leastKeyboardHeight) - panel->frame().bottom();
    if (offset < 0) panel->setTransform(QTransform(panel->transform()).translate(0, offset));
}

void TextPickerView::cancel() { subject.fail(textPickerCancelled()); }

void TextPickerView::confirm() {
    // Spaces around the text don't count towards either limit but are sent with it: " ab " has
    // length 2.
    const int length = int(textView->textLength(textView->text().trimmed()));
    if (length < setting("minimum").toInt())
        ZQHUD::alertWithMessage(setting("prompt_minimum").toString());
    else if (length > setting("maximum").toInt())
        ZQHUD::alertWithMessage(setting("promp_maximum").toString());
    else
        subject.send(textView->text());
}

void TextPickerView::popupControllerDidPresent(PopupController*) {
    // The view moves its panel itself, so the shared manager is off until
    // popupControllerDidDismiss.
    KeyboardManager::shared().setEnabled(false);
    textView->becomeFirstResponder();
    textView->setSelectedRange({textView->text().size(), 0});
}

void TextPickerView::popupControllerDidDismiss(PopupController*, const QString&) {
    KeyboardManager::shared().setEnabled(true);
}

#include "moc_TextPicker.cpp"
