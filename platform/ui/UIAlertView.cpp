/*
 * Puts an alert on the screen in a window of its own and takes it down once a button is chosen.
 * show() builds the views from the titles, laying them out from top to bottom with a running y,
 * and fades the window in. A tap runs through clicked() to dismissWithClickedButtonIndex(), which
 * hands the keyboard back and fades the window out. From show() until that fade has ended the
 * alert holds a reference to itself. Titles, buttons and extraHeight are read while show() builds,
 * so they have to be set before it.
 */
#include "platform/ui/UIAlertView.h"

#include "platform/ui/Accessibility.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double alertWidth = 270;
constexpr double alertInset = 18;
constexpr double textInset = 15; // fourteen characters of a title fill a line
constexpr double buttonHeight = 44;
constexpr double fadeDuration = 0.25;

Ref<UIView> alertLine(const QRectF& frame) {
    auto alertLine = make<UIView>(frame);
    alertLine->setBackgroundColor(Look::separator());
    return alertLine;
}

// Return gives the bold answer, which is the cautious one, and so does Escape.
void listenToKeys(UIAlertView& alert) {
    // The subviews come in the order in which addButtons() added them, so this list follows the
    // places on the screen, not the indices of buttonTitles.
    QList<UIButton*> answers;
    for (const Ref<UIView>& subview : alert.subviews()) {
        if (auto* button = qobject_cast<UIButton*>(subview.get())) answers << button;
    }
    if (answers.isEmpty()) return;
    const bool hasCancel = alert.cancelButtonIndex() == 0;
    // With a cancel button and two others the places are A, B, cancel, so the cancel button is the
    // last; in a pair or alone it is the first.
    UIButton* usual = hasCancel && answers.size() > 2 ? answers.last() : answers.first();
    setAnswersByKeys(alert, usual);
    // With several answers and no cancel button none of them stands for declining, so no way out
    // is set.
    if (hasCancel || answers.size() == 1)
        setWayOut(alert, usual, [usual] { usual->sendActions(UIControl::TouchUpInside); });
}
}

UIAlertView::UIAlertView(const QString& title, const QString& message,
                         const Weak<UIAlertViewDelegate>& delegate, const QString& cancelButtonTitle,
                         const QStringList& otherButtonTitles)
    : title(title), message(message), delegate(delegate), hasCancelButton(!cancelButtonTitle.isEmpty()) {
    // The cancel title goes in first, which lets cancelButtonIndex() return a fixed 0. Without one
    // the other titles start at 0 instead of 1.
    if (hasCancelButton) buttonTitles << cancelButtonTitle;
    buttonTitles << otherButtonTitles;
}

UIAlertView::~UIAlertView() = default;

// The result is the index that the delegate gets for this button: after a cancel title and one
// other it is 2.
int UIAlertView::addButton(const QString& title) {
    buttonTitles << title;
    return buttonTitles.size() - 1;
}

void UIAlertView::show() {
    // A second call while the alert is visible would otherwise note the alert's own window as
    // keyWindowBefore.
    if (screen) return;
    self = this;
    // Has to be read before makeKeyAndVisible() below changes the key window.
    keyWindowBefore = UIApplication::sharedApplication().keyWindow();
    screen = make<UIWindow>();
    screen->setWindowLevel(windowLevelAlert);
    screen->setBackgroundColor(QColor(0, 0, 0, 100));
    // Gives the alert its size, which the centring needs, and the buttons, which listenToKeys()
    // looks for.
    build();
    setCenter(screen->bounds().center());
    setAutoresizingMask(FlexibleLeftMargin | FlexibleRightMargin | FlexibleTopMargin | FlexibleBottomMargin);
    screen->addSubview(this);
    listenToKeys(*this);
    screen->makeKeyAndVisible();
    Accessibility::focusMoved(*this);
    screen->setAlpha(0);
    setTransform(QTransform::fromScale(1.15, 1.15));
    // The window takes touches from the start, so that none reaches the page below.
    UIView::animate(fadeDuration, 0, CurveEaseOut | AllowUserInteraction, [this] { screen->setAlpha(1); });
    UIView::animate(fadeDuration, 0, CurveEaseOut, [this] { setTransform({}); });
}

void UIAlertView::build() {
    removeAllSubviews();
    setBackgroundColor(Look::surface());
    setCornerRadius(12);
    double y = alertInset;
    // An empty title takes no room, but a title keeps its gap of 6 even when no message follows:
    // alone, 20 high and without extraHeight, it ends at 18 + 20 + 6 + 18 = 62.
    if (!title.isEmpty()) y = addText(title, UIFont::boldSystemFontOfSize(17), y) + 6;
    if (!message.isEmpty()) y = addText(message, UIFont::systemFontOfSize(Look::detailSize), y);
    y += alertInset + extraHeight;
    content->setFrame({0, 0, alertWidth, y});
    addSubview(content);
    setSize({alertWidth, addButtons(y)});
}

// Returns the lower edge of the text, where the next part goes on. The width is fixed at 270 - 2 *
// 15 = 240, so only the height is asked of the label.
double UIAlertView::addText(const QString& text, const UIFont& font, double y) {
    auto label = make<UILabel>();
    label->setFont(font);
    label->setText(text);
    label->setNumberOfLines(0);
    label->setTextAlignment(NSTextAlignment::Center);
    const double width = alertWidth - 2 * textInset;
    const double height = label->sizeThatFits({width, 0}).height();
    label->setFrame({textInset, y, width, height});
    addSubview(label);
    return y + height;
}

// Two buttons stand side by side, more below each other with the cancel button last.
double UIAlertView::addButtons(double y) {
    const int count = buttonTitles.size();
    if (count == 0) return y;
    if (count == 2) {
        // Index 0, the cancel button if there is one, gets the left half from 0 to 135. The lines
        // are added after the buttons, so that a pressed background does not cover them.
        for (int index = 0; index < 2; index++)
            addButtonView(index, {index * alertWidth / 2, y, alertWidth / 2, buttonHeight});
        addSubview(alertLine({0, y, alertWidth, Look::hairline}));
        addSubview(alertLine({alertWidth / 2, y, Look::hairline, buttonHeight}));
        return y + buttonHeight;
    }
    for (int place = 0; place < count; place++) {
        // Moves the cancel button to the end: with three titles the places 0, 1, 2 show the
        // indices 1, 2, 0. The button still reports its index in buttonTitles.
        const int index = hasCancelButton ? (place + 1) % count : place;
        addButtonView(index, {0, y, alertWidth, buttonHeight});
        addSubview(alertLine({0, y, alertWidth, Look::hairline}));
        y += buttonHeight;
    }
    return y;
}

void UIAlertView::addButtonView(int index, const QRectF& frame) {
    auto button = make<UIButton>(frame);
    const bool isCancel = index == cancelButtonIndex();
    button->setTitle(buttonTitles[index]);
    button->setFont(isCancel ? UIFont::boldSystemFontOfSize(17) : UIFont::systemFontOfSize(17));
    button->setTitleColor(Look::accent());
    button->setBackgroundColor(Look::pressed(), UIControl::Highlighted);
    button->addTarget(
        this, [this, index] { clicked(index); }, UIControl::TouchUpInside);
    addSubview(button);
}

void UIAlertView::clicked(int index) {
    // The delegate hears of the tap before the window leaves, so isVisible() is still true during
    // this call.
    if (delegate) delegate->alertViewClickedButton(this, index);
    dismissWithClickedButtonIndex(index, true);
}

void UIAlertView::dismissWithClickedButtonIndex(int index, bool animated) {
    if (!screen) return;
    // Emptying both members makes isVisible() false at once and turns away a second dismissal
    // during the fade. The copies in the completion keep window and alert alive until it has run.
    const Ref<UIWindow> leaving = std::exchange(screen, nullptr);
    const Ref<UIAlertView> kept = std::exchange(self, nullptr);
    setSwallowsTouches(*leaving, true);
    // If another window has become key in the meantime, it stays so.
    if (leaving->isKeyWindow() && keyWindowBefore) keyWindowBefore->makeKeyWindow();
    UIView::animate(
        animated ? fadeDuration : 0, [&] { leaving->setAlpha(0); },
        [leaving, kept, index](bool) {
            kept->removeFromSuperview();
            leaving->setHidden(true);
            // The delegate is held weakly and may have gone during the fade, so it is checked
            // again.
            if (kept->delegate) kept->delegate->alertViewDidDismiss(kept.get(), index);
        });
}

#include "moc_UIAlertView.cpp"
