/*
 * Takes a snapshot of what a user could see and answers questions about it. The constructor walks
 * the windows from back to front and notes the visible part of each view and its texts; an opaque
 * view strikes out what it covers as it is added. find then picks one spot for a target: a text
 * goes through matches, and an index, a control or a neighbour decides between several. The spots
 * hold plain pointers and old positions, so a Sight should be built anew once the application has
 * moved on.
 */
#include "tests/app/support/Sight.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIWindow.h"

#include <QLineF>

namespace {
UIView* viewUnderFinger(const QPointF& point) {
    const QList<UIWindow*>& windows = UIApplication::sharedApplication().windows();
    // Backwards, since the last window lies on top and gets the finger first.
    for (auto window = windows.rbegin(); window != windows.rend(); ++window)
        if (UIView* view = (*window)->hitTest((*window)->convertPointFromView(point, nullptr))) return view;
    return nullptr;
}

// A finger gets to the view, to what it is a part of, or to a clear button over it; not to a veil or a bar.
bool canBeTouched(const Sight::Spot& spot) {
    const UIView* hit = viewUnderFinger(spot.rect.center());
    if (!hit) return false;
    if (hit->isDescendantOf(spot.view) || spot.view->isDescendantOf(hit)) return true;
    // The view hit is a neighbour under a shared parent, and lower than half the screen: under
    // 333.5 on one 667 high. Something taller counts as a veil.
    return spot.view->isDescendantOf(hit->superview()) &&
           hit->height() < UIScreen::mainScreen().bounds().height() / 2;
}

bool isOnControl(const Sight::Spot& spot) {
    return qobject_cast<UIControl*>(viewUnderFinger(spot.rect.center()));
}

template <typename Test>
void preferThose(QList<Sight::Spot>& spots, Test test) {
    // Narrows the choice if at least one spot passes and otherwise leaves it alone, so a list with
    // spots in it is never emptied.
    if (std::ranges::any_of(spots, test)) spots.removeIf(std::not_fn(test));
}
}

Sight::Sight() {
    // Walks a copy, because the layout inside the loop may open or close windows.
    for (UIWindow* window : QList(UIApplication::sharedApplication().windows())) {
        window->layoutIfNeeded();
        add(window, UIScreen::mainScreen().bounds(), 1);
    }
}

void Sight::add(UIView* view, const QRectF& clip, double opacity) {
    // Opacity multiplies on the way down: 0.5 within 0.5 is 0.25. Below 0.02 the view is skipped
    // along with all that is in it.
    opacity *= view->alpha();
    if (view->isHidden() || opacity < 0.02) return;
    const Spot spot{view, view->convertRectToView(view->bounds(), nullptr) & clip};
    // Nothing shows through a fully opaque view. A text below is gone once its middle is covered,
    // a view when all of it is. The view's own ancestors are spared, as it is drawn as a part of
    // them.
    if (opacity == 1 && view->backgroundColor().isValid() && view->backgroundColor().alpha() == 255) {
        texts_.removeIf([&](const Spot& below) {
            return spot.rect.contains(below.rect.center()) && !view->isDescendantOf(below.view);
        });
        views_.removeIf([&](const Spot& below) {
            return spot.rect.contains(below.rect) && !view->isDescendantOf(below.view);
        });
    }
    if (!spot.rect.isEmpty()) {
        views_ << spot;
        addTexts(spot);
    }
    // Also done when the view itself has no visible area, since subviews may reach beyond a parent
    // that doesn't clip.
    for (const Ref<UIView>& inner : view->subviews())
        add(inner.get(), view->clipsToBounds() ? spot.rect : clip, opacity);
}

void Sight::addTexts(const Spot& spot) {
    const auto add = [&](const QString& text, const QRectF& rect, bool isWritten = true) {
        if (!text.isEmpty()) texts_ << Spot{spot.view, rect, text, isWritten};
    };
    add(spot.view->accessibilityLabel, spot.rect, false);
    if (const auto* label = qobject_cast<UILabel*>(spot.view)) add(label->text(), spot.rect);
    if (const auto* area = qobject_cast<UITextView*>(spot.view)) add(area->text(), spot.rect);
    if (const auto* field = qobject_cast<UITextField*>(spot.view)) {
        // As the user sees it: a hidden "abc" is noted as three dots, so a test can't find the
        // password itself.
        add(field->isSecureTextEntry() ? QString(field->text().size(), u'•') : field->text(), spot.rect);
        // Once the field has text, the placeholder is merely a name for the field.
        add(field->placeholder(), spot.rect, field->text().isEmpty());
    }
    if (const auto* control = qobject_cast<UISegmentedControl*>(spot.view)) {
        for (int i = 0; i < control->numberOfSegments(); ++i)
            add(control->titleForSegment(i), control->convertRectToView(control->rects()[i], nullptr));
    }
}

void Sight::sortForReading(QList<Spot>& spots) {
    // Tops are rounded, so that texts at 100.2 and 100.4 count as one line and go from left to
    // right.
    std::stable_sort(spots.begin(), spots.end(), [](const Spot& a, const Spot& b) {
        return std::pair(qRound(a.rect.top()), a.rect.left()) <
               std::pair(qRound(b.rect.top()), b.rect.left());
    });
}

QList<Sight::Spot> Sight::texts() const {
    QList<Spot> spots = texts_;
    sortForReading(spots);
    return spots;
}

QList<UIScrollView*> Sight::lists() const {
    QList<Spot> spots = views_;
    std::stable_sort(spots.begin(), spots.end(), [](const Spot& a, const Spot& b) {
        return a.rect.width() * a.rect.height() > b.rect.width() * b.rect.height();
    });
    QList<UIScrollView*> lists;
    for (const Spot& spot : spots) {
        auto* list = qobject_cast<UIScrollView*>(spot.view);
        // Lists that turn whole pages are left out, as are those that a finger can't reach.
        if (list && list->isScrollEnabled() && !list->isPagingEnabled() && canBeTouched(spot)) lists << list;
    }
    return lists;
}

QList<Sight::Spot> Sight::matches(const QString& text, Purpose purpose) const {
    QList<Spot> spots = texts();
    spots.removeIf([&](const Spot& spot) {
        // Looking for "Buy" finds the written text "Buy now", but not an accessibility label "Buy
        // now".
        const bool fits = spot.isWritten ? spot.text.contains(text) : spot.text == text;
        return !fits || (purpose == ToTouch && !canBeTouched(spot));
    });
    // Exactness goes before being written: a label "Buy" beats the written text "Buy now". Among
    // equally exact ones, the written text wins.
    preferThose(spots, [&](const Spot& spot) { return spot.text.trimmed() == text; });
    preferThose(spots, [](const Spot& spot) { return spot.isWritten; });
    return spots;
}

std::optional<Sight::Spot> Sight::find(const Target& target, Purpose purpose) const {
    // A point is taken as it is. Its empty rectangle has the point as its centre, which is where
    // the finger goes.
    if (target.point) return Spot{viewUnderFinger(*target.point), {*target.point, QSizeF(0, 0)}};
    if (target.text.isEmpty()) {
        const auto spot = std::ranges::find(views_, target.view, &Spot::view);
        return spot == views_.end() ? std::nullopt : std::optional(*spot);
    }
    QList<Spot> spots = matches(target.text, purpose);
    // Without an index one match is enough; index 2 needs three.
    if (spots.size() <= target.index.value_or(0)) return {};
    if (target.index) return spots[*target.index];
    if (target.neighbour.isEmpty()) {
        // A heading and a button may bear the same text, and a tap is meant for the button.
        if (purpose == ToTouch) preferThose(spots, isOnControl);
        return spots.first();
    }
    // The neighbour just marks the place, so it needs to be visible but not within a finger's
    // reach.
    const QList<Spot> neighbours = matches(target.neighbour, ToSee);
    if (neighbours.isEmpty()) return {};
    // Nearest is what shares the innermost view with it, such as a row; then what lies closest.
    return std::ranges::min(spots, {}, [other = neighbours.first()](const Spot& spot) {
        int steps = 0;
        // Counts how far up from the neighbour a view holds both. Two labels side by side in a row
        // take one step, one in another row takes more; distance decides between equal counts.
        for (const UIView* around = other.view; around && !spot.view->isDescendantOf(around); ++steps)
            around = around->superview();
        return std::pair(steps, QLineF(spot.rect.center(), other.rect.center()).length());
    });
}
