/*
 * Looks for things on the screen on behalf of a test's steps, waits for them, and ends the test
 * through giveUp when the wait was in vain. What is in sight is read from a Sight built at that
 * moment, since an older one doesn't follow later movements. lookFor is the way to a target: it
 * settles, looks, and if need be scrolls through the lists until the target turns up or the time
 * is over. The questions about pages, views and texts look at what is in sight as it stands and
 * don't scroll.
 */
#include "tests/app/support/Eyes.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/components/ProgressHUD.h"
#include "tests/app/support/AppTest.h"

namespace {
constexpr int mostPagesSearched = 400;

// The lower limit is applied last, so it wins where the limits cross. With limits 0 and 500, an
// offset of 620 becomes 500 and one of -40 becomes 0.
QPointF withinLimits(const UIScrollView& list, const QPointF& offset) {
    const QPointF least = list.minimumContentOffset(), most = list.maximumContentOffset();
    return {std::max(least.x(), std::min(offset.x(), most.x())),
            std::max(least.y(), std::min(offset.y(), most.y()))};
}

// From its beginning, half a view at a time. A list without the target is left as it was.
bool scrollThrough(UIScrollView& list, const Target& target, Sight::Purpose purpose) {
    const QPointF before = list.contentOffset(),
                  room = list.maximumContentOffset() - list.minimumContentOffset();
    // Less than a point of room both ways means that there is nothing to scroll, so the list isn't
    // touched.
    if (room.x() < 1 && room.y() < 1) return false;
    // Down goes before sideways when there is room for both. A list 600 high moves by 300, so what
    // is cut off at the edge of one page lies further inside the next.
    const QPointF step = room.y() >= 1 ? QPointF(0, list.height() / 2) : QPointF(list.width() / 2, 0);
    QPointF offset = list.minimumContentOffset();
    for (int page = 0; page < mostPagesSearched; ++page) {
        list.setContentOffset(offset, false);
        if (const auto spot = Sight().find(target, purpose)) {
            // The list moves by the distance between the target's middle and its own. At offset
            // 300, a target 120 below the middle leads to 420, or to the end of the list if that
            // comes sooner.
            const QPointF middle = list.convertPointFromView(spot->rect.center(), nullptr);
            const QPointF centred = list.contentOffset() + middle - list.bounds().center();
            list.setContentOffset(withinLimits(list, centred), false);
            return true;
        }
        // Counted from the offset that the list really has. At the end the limits take the step
        // back, the offset stays equal, and the search stops.
        offset = withinLimits(list, list.contentOffset() + step);
        if (offset == list.contentOffset()) break;
    }
    list.setContentOffset(before, false);
    return false;
}

// Looks through each list once, and again when its content has changed.
class ListSearch {
public:
    void scrollTo(const Target& target, Sight::Purpose purpose) {
        // Collected before the first list moves, because scrolling can change which views there
        // are.
        QList<Ref<UIScrollView>> lists;
        for (UIScrollView* list : Sight().lists())
            lists << Ref<UIScrollView>(list);
        for (const Ref<UIScrollView>& list : lists) {
            // A list that has left its window is passed over. One not searched yet gives an
            // invalid size here, which differs even from an empty content size, so it does get its
            // turn.
            if (!list->window() || searched.value(list.get()) == list->contentSize()) continue;
            const bool isFound = scrollThrough(*list, target, purpose);
            // Taken after the scrolling, as rows met on the way may have changed the size; the
            // size from before would make the next round search the list again.
            searched[list.get()] = list->contentSize();
            if (isFound) return;
        }
    }

private:
    QHash<const UIScrollView*, QSizeF> searched;
};
}

void tellStep(const QString& step) { std::printf("> %s\n", qPrintable(step)); }

Sight::Spot lookFor(const Target& target, Sight::Purpose purpose) {
    if (target.text.isEmpty() && !target.view && !target.point) AppTest::giveUp("There is no such view");
    // Holds on to a target given as a view while the waiting below lets the application run.
    const Ref<UIView> kept(const_cast<UIView*>(target.view));
    std::optional<Sight::Spot> spot;
    const auto isFound = [&] { return (spot = Sight().find(target, purpose)).has_value(); };
    AppTest::settle();
    if (isFound()) return *spot;
    // Lives as long as the waiting does, so that the repeated rounds remember which lists they
    // have been through.
    ListSearch search;
    const auto isFoundAnywhere = [&] {
        if (!isFound()) search.scrollTo(target, purpose);
        return isFound();
    };
    if (AppTest::waitUntil(isFoundAnywhere)) {
        AppTest::settle(); // it may just be moving in
        if (AppTest::waitUntil(isFound)) return *spot;
    }
    // A text that can be seen but not touched is under something else, which makes for a more
    // useful message than that it is missing.
    const bool isCovered = Sight().find(target, Sight::ToSee).has_value();
    AppTest::giveUp((isCovered ? "Something lies over " : "Nowhere to be seen: ") + target.description());
}

UIView* AppTest::see(const Target& target) {
    tellStep("see " + target.description());
    return lookFor(target, Sight::ToSee).view;
}

void AppTest::dontSee(const Target& target) {
    tellStep("don't see " + target.description());
    settle();
    if (isInSight(target)) giveUp("In sight: " + target.description());
}

void AppTest::seeGo(const Target& target) {
    tellStep("see go " + target.description());
    if (!waitUntil([&] { return !isInSight(target); })) giveUp("It stays: " + target.description());
    settle();
}

bool AppTest::isInSight(const Target& target) { return Sight().find(target, Sight::ToSee).has_value(); }

QStringList AppTest::texts() {
    QStringList written;
    // Leaves out accessibility labels, and placeholders of fields that have text in them.
    for (const Sight::Spot& spot : Sight().texts())
        if (spot.isWritten) written << spot.text;
    return written;
}

bool AppTest::hasHUD() {
    settle();
    return !all<ProgressHUD>().isEmpty();
}

QString AppTest::hud() {
    settle();
    const Sight sight;
    QStringList lines;
    for (const Sight::Spot& spot : sight.views()) {
        // Assigned and not appended: views come in the order in which they are drawn, so the
        // uppermost HUD has the last word.
        if (const auto* hud = qobject_cast<ProgressHUD*>(spot.view))
            lines = {hud->label()->text(), hud->detailsLabel()->text()};
    }
    // Without this, a HUD that has just one of its two texts would give a stray line break.
    lines.removeAll(QString());
    return lines.join('\n');
}

QObject* AppTest::pageInSight(const QMetaObject& pageClass) {
    QObject* page = nullptr;
    const auto isFound = [&] {
        const Sight sight;
        // Runs on after a match, so that among several fitting pages the one drawn last is taken.
        for (const Sight::Spot& spot : sight.views())
            if (QObject* found = pageClass.cast(spot.view->controller())) page = found;
        return page != nullptr;
    };
    settle();
    if (!waitUntil(isFound)) giveUp(QString("No page in sight is a ") + pageClass.className());
    return page;
}

QList<QObject*> AppTest::viewsInSight(const QMetaObject& viewClass) {
    QList<Sight::Spot> spots = Sight().views();
    // Sight keeps views in drawing order; sorting them makes firstInSight mean the topmost, and
    // the leftmost among those of equal height.
    Sight::sortForReading(spots);
    QList<QObject*> views;
    for (const Sight::Spot& spot : spots)
        if (viewClass.cast(spot.view)) views << spot.view;
    return views;
}

QObject* AppTest::firstInSight(const QMetaObject& viewClass) {
    settle();
    if (!waitUntil([&] { return !viewsInSight(viewClass).isEmpty(); }))
        giveUp(QString("No view in sight is a ") + viewClass.className());
    return viewsInSight(viewClass).first();
}

QRectF AppTest::onScreen(const UIView* view) { return view->convertRectToView(view->bounds(), nullptr); }

QColor AppTest::colorAt(const QPointF& point) {
    UIScreen& screen = UIScreen::mainScreen();
    // The picture is in pixels and the point is not: at a scale of 2, the point (10, 20) is read
    // at pixel (20, 40).
    return screen.picture().pixelColor((point * screen.scale()).toPoint());
}
