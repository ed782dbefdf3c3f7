/*
 * Turns keys into button presses, moves of the ring and scrolling by walking up the responder
 * chain from where the key arrived. pressDeskKey sets the order: Escape first, then a question
 * that is answered by keys, then Tab, then scrolling. Views take part through values attached to
 * them, which setWayOut and setAnswersByKeys write and the walks read on the way up. A result of
 * true means that the key is used up, even where nothing was seen to happen.
 */
#include "platform/ui/input/DeskKeys.h"

#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/input/TapStop.h"

#include <QKeyEvent>

namespace {
using Leave = std::function<void()>;
const QByteArray wayOutKey = "wayOut", answersKey = "answersByKeys", usualKey = "usualAnswer";

constexpr double arrowStep = 60;   // points, as a notch of the wheel
constexpr double keptInSight = 60; // of the page before

// --- questions

void collectButtons(UIView& view, QList<UIButton*>& buttons) {
    // A view that can't be seen or touched takes its whole subtree with it, so buttons in a
    // faded-out panel are no answers.
    if (view.isHidden() || view.alpha() == 0 || !view.isUserInteractionEnabled()) return;
    // The descent ends at a button, enabled or not, so what lies inside one never counts as a
    // further answer.
    if (auto* button = qobject_cast<UIButton*>(&view)) {
        if (button->isEnabled()) buttons << button;
        return;
    }
    for (const Ref<UIView>& subview : QList(view.subviews()))
        collectButtons(*subview, buttons);
}

// Where one chooses by other taps than buttons, such as between prices, the only button just leaves.
bool hasOtherChoices(const UIView& question, const UIButton* button) {
    return findStop(tapStopsOnScreen(), [&](const TapStop& stop) {
        return stop.view != button && stop.view != &question && stop.view->isDescendantOf(&question);
    });
}

// Return gives the usual answer, and the arrows lead to the others.
bool answer(UIView& question, const QKeyEvent& event) {
    QList<UIButton*> answers;
    collectButtons(question, answers);
    UIButton* usual = usualAnswer(question);
    // A lone enabled button stands in when no usual one is set. With two buttons and none set this
    // stays null, and Return only moves the ring.
    if (!usual && answers.size() == 1 && !hasOtherChoices(question, answers.first())) usual = answers.first();
    switch (event.key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // A held Return is used up without a press, so the stroke that opened a question can't
        // answer it by repeating.
        if (event.isAutoRepeat()) return true;
        // The usual button must be among those just collected: one that has been hidden or
        // disabled since is not pressed, and the ring moves instead.
        answers.contains(usual) ? usual->sendActions(UIControl::TouchUpInside) : void(DeskFocus::move(true));
        return true;
    case Qt::Key_Right:
    case Qt::Key_Down:
    case Qt::Key_Tab:
        // The usual button is only the starting point while no stop is current: the first Right
        // then goes to the stop after it, the first Left to the one before.
        DeskFocus::move(true, usual);
        return true;
    case Qt::Key_Left:
    case Qt::Key_Up:
    case Qt::Key_Backtab:
        DeskFocus::move(false, usual);
        return true;
    default:
        return false;
    }
}

// --- the way out

// What stands at the left of the bar of a page that was pushed or presented leads back.
bool pressWayBack(UIViewController& page) {
    for (const Ref<UIBarButtonItem>& item : page.navigationItem()->leftBarButtonItems()) {
        // Spacers and disabled items are passed over, as is an item whose own view holds no usable
        // button; the first one left is pressed.
        if (item->space != UIBarButtonItem::NoSpace || !item->isEnabled()) continue;
        QList<UIButton*> buttons;
        if (item->customView()) collectButtons(*item->customView(), buttons);
        if (buttons.isEmpty() && item->customView()) continue;
        buttons.isEmpty() ? item->send() : buttons.first()->sendActions(UIControl::TouchUpInside);
        return true;
    }
    return false;
}

}

bool leavePage(UIViewController& page) {
    const UIViewController* presenting = page.presentingViewController();
    // The presenting page must name this very controller, so that a page inside a presented stack
    // isn't dismissed in the stack's place.
    const bool isPresented = presenting && presenting->presentedViewController() == &page;
    auto* stack = qobject_cast<UINavigationController*>(&page);
    UIViewController* top = stack ? stack->topViewController() : nullptr;
    const bool isDeep = stack && stack->viewControllers().size() > 1;
    if (!isPresented && !isDeep) return false;
    // While the bar shows, an item at its left goes first, so Escape runs the same action as a tap
    // there.
    if (stack && !stack->isNavigationBarHidden() && pressWayBack(*top)) return true;
    // A stack of several pages goes back by one. It is dismissed as a whole only if it was
    // presented and is at its first page or its top page hides the back button.
    if (isDeep && !top->navigationItem()->hidesBackButton())
        emit stack->navigationBar()->backTapped();
    else if (isPresented)
        page.dismissViewController(true);
    return true;
}

namespace {
// The innermost way out wins, so a cover is left before the page around it. A page that can't be
// left doesn't end the walk.
bool leave(UIResponder& from) {
    for (UIResponder* responder = &from; responder; responder = responder->nextResponder()) {
        if (auto* page = qobject_cast<UIViewController*>(responder); page && leavePage(*page)) return true;
        auto* view = qobject_cast<UIView*>(responder);
        if (!view) continue;
        if (isSwallowingTouches(*view)) return true; // it is leaving
        if (const auto wayOut = view->attached(wayOutKey).value<Leave>()) {
            wayOut();
            return true;
        }
    }
    return false;
}

// --- scrolling

UIScrollView* scrollViewAround(UIResponder& from) {
    for (UIResponder* responder = &from; responder; responder = responder->nextResponder()) {
        auto* view = qobject_cast<UIScrollView*>(responder);
        // Content that fits is passed over, so that the key can reach a scroll view further out
        // that has somewhere to go.
        if (view && view->isScrollEnabled() &&
            view->maximumContentOffset().y() > view->minimumContentOffset().y())
            return view;
    }
    return nullptr;
}

// How far a key moves the content down.
std::optional<double> stepOf(const QKeyEvent& event, const UIScrollView& view) {
    // A view 700 points high moves by 640. One of 100 would move by only 40, so it takes
    // arrowStep, 60, instead.
    const double page = std::max(view.height() - keptInSight, arrowStep);
    switch (event.key()) {
    case Qt::Key_Up:
        return -arrowStep;
    case Qt::Key_Down:
        return arrowStep;
    case Qt::Key_PageUp:
        return -page;
    case Qt::Key_PageDown:
        return page;
    case Qt::Key_Space:
        return event.modifiers().testFlag(Qt::ShiftModifier) ? -page : page;
    case Qt::Key_Home:
        // The whole way as one step: at offset 300 with a minimum of 0, this gives -300.
        return view.minimumContentOffset().y() - view.contentOffset().y();
    case Qt::Key_End:
        return view.maximumContentOffset().y() - view.contentOffset().y();
    default:
        return {};
    }
}

bool scroll(UIResponder& from, const QKeyEvent& event) {
    UIScrollView* view = scrollViewAround(from);
    const auto step = view ? stepOf(event, *view) : std::nullopt;
    if (!step) return false;
    // At the top, a step further up is used up here and sends no wheel event.
    if (*step < 0 && view->contentOffset().y() <= view->minimumContentOffset().y()) return true;
    UIWheelEvent turn; // so whoever follows the content hears of the same steps
    turn.location = view->convertPointToView(view->bounds().center(), nullptr);
    // The wheel counts the other way round: Down, a step of 60, becomes a delta of -60.
    turn.delta = {0, -*step};
    turn.timestamp = AnimationClock::shared().now();
    return view->wheelTurned(turn);
}
}

void setWayOut(UIView& cover, const Context& owner, std::function<void()> leave) {
    // Clearing the value also keeps coverAround from finding the view by its way out.
    if (!leave) return cover.attach(wayOutKey, {});
    // Once the owner is gone the attached function does nothing, but it is still found, so Escape
    // is used up there and goes no further.
    const Leave ifOwned = [owner, leave = std::move(leave)] {
        if (!owner.gone()) leave();
    };
    cover.attach(wayOutKey, QVariant::fromValue(ifOwned));
}

void setAnswersByKeys(UIView& question, UIButton* usual) {
    question.attach(answersKey, true);
    // Held weakly, so a button deleted before its question reads as null in usualAnswer.
    question.attach(usualKey, QVariant::fromValue(QPointer<QObject>(usual)));
}

UIButton* usualAnswer(const UIView& question) {
    return qobject_cast<UIButton*>(question.attached(usualKey).value<QPointer<QObject>>().data());
}

UIView* coverAround(UIView* view) {
    while (view && !view->attached(wayOutKey).isValid() && !view->attached(answersKey).toBool())
        view = view->superview();
    return view;
}

bool pressDeskKey(UIResponder& from, const QKeyEvent& event) {
    // Shift is let through, as stepOf needs it to turn Space into a page up.
    if (event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier)) return false;
    if (event.key() == Qt::Key_Escape) return leave(from);
    for (UIResponder* responder = &from; responder; responder = responder->nextResponder()) {
        auto* view = qobject_cast<UIView*>(responder);
        // The question has the last word even when it answers false, so Page Down never scrolls
        // the page beneath it.
        if (view && view->attached(answersKey).toBool()) return answer(*view, event);
    }
    if (event.key() == Qt::Key_Tab || event.key() == Qt::Key_Backtab)
        return DeskFocus::move(event.key() == Qt::Key_Tab);
    return scroll(from, event);
}
