/*
 * Shows a popup over the key window: a mask that covers the window, and on it a panel with title,
 * contents and buttons. Presenting builds the panel, puts it out of sight on the side it comes
 * from and animates it into place. Dismissing moves it away again and ends in gone(), which takes
 * the views down. mask doubles as the sign that the popup is shown, and isClosing lets only one
 * dismissal through. From presenting until gone() the object holds a reference to itself and
 * stands in openPopups(), through which dismissOpenPopups() finds it.
 */
#include "platform/ui/components/PopupController.h"

#include "platform/ui/Look.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/OpenPopups.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double centeredShare = 0.8; // of the window's width, when no content is wider
constexpr double titleMargin = 12;

// Touches on the panel are not touches on the mask around it.
class MaskTap : public UITapGestureRecognizer {
public:
    MaskTap(QObject* target, Action action, UIView* panel)
        : UITapGestureRecognizer(target, std::move(action)), panel(panel) {}

    void touchesBegan(const UITouches& touches, const UIEvent& event) override {
        // Fails as soon as the touch begins, so a finger that goes down on the panel and lifts
        // over the mask doesn't dismiss the popup either.
        if (panel->pointInside(touches.first()->locationInView(panel))) return setState(Failed);
        UITapGestureRecognizer::touchesBegan(touches, event);
    }

private:
    UIView* panel;
};

// Plain pointers are enough here: a popup is listed only while its own self reference keeps it
// alive, and gone() removes it from the list before it clears self.
QList<PopupController*>& openPopups() {
    static QList<PopupController*> popups;
    return popups;
}

// How the panel keeps its place when the screen turns.
UIView::Autoresizing autoresizing(PopupTheme::Style style) {
    if (style == PopupTheme::FullScreen) return UIView::FlexibleWidth | UIView::FlexibleHeight;
    // A sheet's lower margin is the one that isn't flexible, so the sheet stays at the lower edge
    // when the height changes.
    const auto margins = UIView::FlexibleLeftMargin | UIView::FlexibleRightMargin | UIView::FlexibleTopMargin;
    return style == PopupTheme::Centered ? margins | UIView::FlexibleBottomMargin : margins;
}

// The shift that puts a resting panel just beyond one edge of the window. With a window 800 high
// and a panel from 500 to 800, the way out at the bottom is 800 - 500 = 300 down, and at the top
// 800 up. A fade gets no shift.
QPointF outside(PopupTheme::Presentation side, const QRectF& frame, const QRectF& window) {
    switch (side) {
    case PopupTheme::SlideInFromTop:
        return {0, -frame.bottom()};
    case PopupTheme::SlideInFromBottom:
        return {0, window.height() - frame.top()};
    case PopupTheme::SlideInFromLeft:
        return {-frame.right(), 0};
    case PopupTheme::SlideInFromRight:
        return {window.width() - frame.left(), 0};
    default:
        return {};
    }
}
}

PopupTheme PopupTheme::defaultTheme() { return {}; }

Ref<PopupButtonItem> PopupButtonItem::defaultButtonItem(const NSAttributedString& title,
                                                        const QColor& background) {
    auto item = make<PopupButtonItem>();
    item->buttonTitle = title;
    item->backgroundColor = background;
    return item;
}

PopupController::PopupController(const NSAttributedString& title, const QList<Ref<UIView>>& contents,
                                 const Buttons& buttonItems,
                                 const Ref<PopupButtonItem>& destructiveButtonItem)
    : title(title), contents(contents), buttonItems(buttonItems) {
    // The destructive button goes last and so stands lowest; null adds none.
    if (destructiveButtonItem) this->buttonItems << destructiveButtonItem;
}

PopupController::~PopupController() = default;

void PopupController::presentPopupControllerAnimated(bool animated) {
    UIWindow* window = UIApplication::sharedApplication().keyWindow();
    // Does nothing while the popup is still shown, its closing animation included, or when there
    // is no key window.
    if (mask || !window) return;
    self = this;
    openPopups() << this;
    // Until the opening animation has ended, taps on the mask are ignored, so a stray second tap
    // can't close what the first one opened.
    isOpening = animated;
    isClosing = false;
    window->endEditing();
    mask = make<UIView>(window->bounds());
    mask->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    panel = make<UIView>();
    panel->setBackgroundColor(theme.backgroundColor);
    panel->setCornerRadius(theme.popupStyle == PopupTheme::FullScreen ? 0 : theme.cornerRadius);
    // The mask must exist by now, since restingFrame() measures it. build() also sets usualAnswer,
    // which the key handling below needs.
    build(window->width());
    panel->setAutoresizingMask(autoresizing(theme.popupStyle));
    mask->addSubview(panel);
    mask->addGestureRecognizer(make<MaskTap>(
        this,
        [this](UIGestureRecognizer&) {
            if (theme.shouldDismissOnBackgroundTouch && !isOpening) dismissPopupControllerAnimated(true);
        },
        panel.get()));
    setAnswersByKeys(*mask, usualAnswer);
    setWayOut(*mask, this, [this] { dismissPopupControllerAnimated(true); }); // Escape is no stray tap
    window->addSubview(mask);

    // The starting position, set outside the animation. The blocks below then lead from it to the
    // resting place.
    away(false);
    const double duration = animated ? theme.animationDuration : 0;
    // The mask takes touches from the start: the second one of a double tap must not reach the page below.
    UIView::animate(duration, 0, UIView::CurveEaseOut | UIView::AllowUserInteraction, [this] {
        if (theme.maskType == PopupTheme::Dimmed) mask->setBackgroundColor(QColor(0, 0, 0, 128));
    });
    UIView::animate(
        duration, 0, UIView::CurveEaseOut,
        [this] {
            panel->setTransform({});
            panel->setAlpha(1);
        },
        [self = self](bool) {
            self->isOpening = false;
            if (self->delegate) self->delegate->popupControllerDidPresent(self.get());
        });
}

// Out of sight, on the side from which it comes or to which it goes.
void PopupController::away(bool isLeaving) {
    static const QHash<int, PopupTheme::Presentation> opposite{
        {PopupTheme::SlideInFromTop, PopupTheme::SlideInFromBottom},
        {PopupTheme::SlideInFromBottom, PopupTheme::SlideInFromTop},
        {PopupTheme::SlideInFromLeft, PopupTheme::SlideInFromRight},
        {PopupTheme::SlideInFromRight, PopupTheme::SlideInFromLeft}};
    const bool crosses = isLeaving && theme.dismissesOppositeDirection;
    // A fade isn't in the table, so value() gives the enum's zero, which is FadeIn again, and the
    // panel stays in place.
    const auto side = crosses ? opposite.value(theme.presentationStyle) : theme.presentationStyle;
    const QPointF way = outside(side, panel->frame(), mask->bounds());
    mask->setBackgroundColor(QColor(0, 0, 0, 0));
    panel->setTransform(QTransform::fromTranslate(way.x(), way.y()));
    if (theme.presentationStyle == PopupTheme::FadeIn) panel->setAlpha(0);
}

// Title, contents and buttons from the top down; the panel is as high as they need.
void PopupController::build(double windowWidth) {
    const UIEdgeInsets& insets = theme.popupContentInsets;
    double width = theme.popupStyle == PopupTheme::Centered ? windowWidth * centeredShare : windowWidth;
    const double room = width - insets.left() - insets.right();
    // addBelow() centers by the panel's width, so that must be set before the first view is added.
    // The height follows at the end.
    panel->setSize({width, 0});
    double y = insets.top();
    if (title.length() > 0) {
        auto label = make<UILabel>();
        label->setNumberOfLines(0);
        label->setTextAlignment(NSTextAlignment::Center);
        label->setAttributedText(title);
        auto back = make<UIView>();
        back->setBackgroundColor(Look::surface());
        const double textWidth = room - 2 * titleMargin;
        // Rounded up so that the last line isn't cut off. A text 20.3 high gets 21, and its
        // background 21 + 2 * 12 = 45.
        const double height = std::ceil(label->sizeThatFits({textWidth, 0}).height());
        label->setFrame({titleMargin, titleMargin, textWidth, height});
        back->addSubview(label);
        y = addBelow(back, {room, height + 2 * titleMargin}, y) + theme.titleVerticalPadding;
    }
    for (const auto& view : std::as_const(contents)) {
        QSizeF size = view->systemLayoutSizeFitting({room, 0}, layoutPriorityDefaultHigh);
        // A view whose constraints give no height keeps the size it already has.
        if (size.height() <= 0) size = view->size();
        y = addBelow(view, size, y) + theme.contentVerticalPadding;
    }
    const bool isSheet = theme.popupStyle == PopupTheme::ActionSheet;
    for (const auto& item : std::as_const(buttonItems)) {
        // A hairline begins on a whole point and so keeps its pixel on a display with one a point.
        const double line = isSheet && y > insets.top() ? Look::hairline : 0;
        // In a sheet the line is taken out of the button's own height. With y at 45.5 and a button
        // height of 50, the button begins a hairline below 45 and ends at 95, where the next one
        // starts. The first button has no line if nothing stands above it.
        if (isSheet) y = std::floor(y) + line;
        y = addBelow(makeButton(item), {room, item->buttonHeight - line}, y);
        if (!isSheet) y += theme.contentVerticalPadding;
    }
    // Without buttons the last content's padding would only widen the lower inset.
    if (buttonItems.isEmpty() && !contents.isEmpty()) y -= theme.contentVerticalPadding;
    panel->setFrame(restingFrame({width, y + insets.bottom()}));
}

// Returns the lower edge of the view without any padding, which the callers add themselves. A view
// wider than the panel juts out equally on both sides.
double PopupController::addBelow(const Ref<UIView>& view, const QSizeF& size, double y) {
    view->setFrame({(panel->width() - size.width()) / 2, y, size.width(), size.height()});
    panel->addSubview(view);
    return y + size.height();
}

Ref<UIButton> PopupController::makeButton(const Ref<PopupButtonItem>& item) {
    auto button = make<UIButton>();
    button->setTitleColor(Look::text());
    button->setAttributedTitle(item->buttonTitle, UIControl::Normal);
    button->setBackgroundColor(item->backgroundColor, UIControl::Normal);
    button->setBackgroundColor(item->backgroundColor.darker(106), UIControl::Highlighted);
    button->setCornerRadius(item->cornerRadius);
    button->setBorderColor(item->borderColor);
    button->setBorderWidth(item->borderWidth);
    button->addTarget(
        this,
        [this, item] {
            // The handler runs while the popup is still shown. If it starts an animated dismissal
            // itself, the call after it does nothing, and the delegate gets the title that the
            // handler passed.
            if (item->selectionHandler) item->selectionHandler(item.get());
            dismissPopupControllerAnimated(true, item->buttonTitle.string());
        },
        UIControl::TouchUpInside);
    // If several items are marked as usual, the last one made wins.
    if (item->isUsual) usualAnswer = button.get();
    return button;
}

// For a window of 375 by 667 and a panel of 300 by 200, x is 37.5; y is 233.5 when centered and
// 467 for a sheet. A full screen popup ignores the size its contents need.
QRectF PopupController::restingFrame(const QSizeF& size) const {
    const QRectF window = mask->bounds();
    if (theme.popupStyle == PopupTheme::FullScreen) return window;
    const double x = (window.width() - size.width()) / 2, room = window.height() - size.height();
    return {QPointF(x, theme.popupStyle == PopupTheme::Centered ? room / 2 : room), size};
}

void PopupController::dismissPopupControllerAnimated(bool animated, const QString& buttonTitle) {
    // isClosing is set only when there is a mask, and stays set until the next presentation. A
    // second tap or Escape during the animation therefore can't tell the delegate twice.
    if (!mask || std::exchange(isClosing, true)) return;
    setSwallowsTouches(*mask, true);
    // The title is empty unless a button or the caller gave one; that is how a delegate can tell a
    // tap on the mask from an answer.
    if (delegate) delegate->popupControllerWillDismiss(this, buttonTitle);
    if (!animated) return gone(buttonTitle);
    UIView::animate(
        theme.animationDuration, 0, UIView::CurveEaseIn, [this] { away(true); },
        [self = self, buttonTitle](bool) { self->gone(buttonTitle); });
}

void PopupController::gone(const QString& buttonTitle) {
    openPopups().removeOne(this);
    self = nullptr;
    // Lets go of the content views, which the caller may want to use elsewhere.
    panel->removeAllSubviews();
    mask->removeFromSuperview();
    // Cleared before the delegate and closed() are told, so that isPresented() is already false
    // for them and they can present the popup again.
    mask = nullptr;
    if (delegate) delegate->popupControllerDidDismiss(this, buttonTitle);
    emit closed();
}

void dismissOpenPopups() {
    // A copy, because gone() changes the list during the loop. Its references also keep each popup
    // alive until its dismissal has returned.
    const QList<Ref<PopupController>> open(openPopups().begin(), openPopups().end());
    for (const Ref<PopupController>& popup : open)
        if (popup->theme.shouldDismissOnBackgroundTouch) popup->dismissPopupControllerAnimated(false);
}

#include "moc_PopupController.cpp"
