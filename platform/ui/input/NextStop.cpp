#include "platform/ui/input/NextStop.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/web/StripOfPage.h"
#include "platform/ui/web/UIWebView.h"

#include <cmath>
#include <ranges>

namespace {
// The way in which a list goes on out of sight.
struct ScrollWay {
    bool isSideways;
    double start, end; // of its offset
    double page;       // by which it is scrolled

    double along(const QPointF& point) const { return isSideways ? point.x() : point.y(); }
    QPointF moved(const QPointF& offset, double to) const {
        return isSideways ? QPointF(to, offset.y()) : QPointF(offset.x(), to);
    }
};

// Sideways only strips go on: of pages as high as the screen, the tabs above them show another.
std::optional<ScrollWay> scrollWayOf(const UIScrollView& list) {
    const QPointF first = list.minimumContentOffset(), last = list.maximumContentOffset();
    const double kept = list.isPagingEnabled() ? 0 : 40;
    const bool isStrip = list.height() < UIScreen::mainScreen().bounds().height() / 2;
    if (last.y() > first.y()) return ScrollWay{false, first.y(), last.y(), list.height() - kept};
    if (last.x() > first.x() && isStrip && !isTurnedByArrows(list))
        return ScrollWay{true, first.x(), last.x(), list.width() - kept};
    return {};
}

// Scrolls page by page; a list that holds nothing more to tap stays as it is.
std::optional<TapStop> scrollToNext(const TapStop& now, UIScrollView& list, const ScrollWay& way,
                                    bool forward) {
    constexpr int mostPages = 20;
    constexpr double samePlace = 40;
    // Of the whole stop: a row whose upper edge is hidden still comes before what stands in it.
    const auto placeInList = [&](const TapStop& stop) {
        return way.along(stop.view->convertRectToView(stop.frame, &list).topLeft());
    };
    const QPointF start = list.contentOffset();
    const double before = placeInList(now), direction = forward ? 1 : -1;
    for (int page = 0; page < mostPages; page++) {
        const double offset = way.along(list.contentOffset());
        const double next = std::clamp(offset + direction * way.page, way.start, way.end);
        if (next == offset) break;
        list.setContentOffset(way.moved(start, next), false);
        list.layoutIfNeeded();
        TapStops stops = tapStopsOnScreen();
        if (!forward) std::ranges::reverse(stops);
        const TapStop* found = findStop(stops, [&](const TapStop& stop) {
            const double distance = direction * (placeInList(stop) - before);
            return stop.lists.contains(&list) && distance > 0 &&
                   !(stop.isOf(now.view, now.part) && distance < samePlace);
        });
        if (found) return *found;
    }
    list.setContentOffset(start, false);
    return {};
}

// A web page scrolls its strips itself.
std::optional<TapStop> showNextInStripOfPage(const TapStop& now, bool forward) {
    auto* page = qobject_cast<UIWebView*>(now.view->superview());
    const auto next = page ? showTapPlaceBeside(*page, now.part, forward) : std::nullopt;
    if (!next) return {};
    const TapStops stops = tapStopsOnScreen();
    const TapStop* found = findStop(stops, [&](const TapStop& stop) { return stop.isOf(now.view, *next); });
    return found ? std::optional(*found) : std::nullopt;
}
}

TapStop nextStop(const TapStop& now, const TapStops& stops, bool forward) {
    if (const auto inStrip = showNextInStripOfPage(now, forward)) return *inStrip;
    const qsizetype place = &now - stops.data(), last = stops.size() - 1;
    const bool beginsAnew = place == (forward ? last : 0);
    const TapStop& next = beginsAnew ? stops[forward ? 0 : last] : stops[place + (forward ? 1 : -1)];
    for (UIScrollView* list : now.lists | std::views::reverse) {
        const auto way = scrollWayOf(*list);
        if (!way || (!beginsAnew && next.lists.contains(list))) continue;
        if (const auto hidden = scrollToNext(now, *list, *way, forward)) return *hidden;
    }
    return next;
}
