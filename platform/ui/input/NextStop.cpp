#include "platform/ui/input/NextStop.h"

#include "platform/ui/UIScrollView.h"

#include <cmath>
#include <ranges>

namespace {
// Scrolls page by page; a list that holds nothing more to tap stays as it is.
std::optional<TapStop> scrollToNext(const TapStop& now, UIScrollView& list, bool forward) {
    constexpr int mostPages = 20;
    constexpr double keptInSight = 40;
    // Of the whole stop: a row whose upper edge is hidden still comes before what stands in it.
    const auto heightInList = [&](const TapStop& stop) {
        return stop.view->convertRectToView(stop.frame, &list).top();
    };
    const QPointF start = list.contentOffset();
    const double before = heightInList(now), way = forward ? 1 : -1;
    const double top = list.minimumContentOffset().y(), end = list.maximumContentOffset().y();
    for (int page = 0; page < mostPages; page++) {
        const double offset = list.contentOffset().y();
        const double next = std::clamp(offset + way * (list.height() - keptInSight), top, end);
        if (next == offset) break;
        list.setContentOffset({start.x(), next}, false);
        list.layoutIfNeeded();
        TapStops stops = tapStopsOnScreen();
        if (!forward) std::ranges::reverse(stops);
        const TapStop* found = findStop(stops, [&](const TapStop& stop) {
            return stop.lists.contains(&list) && way * (heightInList(stop) - before) > 0 &&
                   !(stop.isOf(now.view, now.part) && std::abs(heightInList(stop) - before) < keptInSight);
        });
        if (found) return *found;
    }
    list.setContentOffset(start, false);
    return {};
}
}

TapStop nextStop(const TapStop& now, const TapStops& stops, bool forward) {
    const qsizetype place = &now - stops.data(), last = stops.size() - 1;
    const bool beginsAnew = place == (forward ? last : 0);
    const TapStop& next = beginsAnew ? stops[forward ? 0 : last] : stops[place + (forward ? 1 : -1)];
    const auto leaves = [&](const UIScrollView* list) {
        return (beginsAnew || !next.lists.contains(list)) &&
               list->maximumContentOffset().y() > list->minimumContentOffset().y();
    };
    const auto list = std::ranges::find_if(now.lists, leaves);
    if (list == now.lists.end()) return next;
    return scrollToNext(now, **list, forward).value_or(next);
}
