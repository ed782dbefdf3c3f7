/*
 * Makes the innermost box that scrolls sideways around a tap place show the neighbouring place in
 * it.
 */
#include "platform/ui/web/StripOfPage.h"

#include "platform/ui/web/UIWebView.h"

// Neighbours of zero width are passed over. One that sticks out by 30 pixels on the right is
// scrolled by 45, margin included; the scroll is instant, so places measured next are already the
// new ones. An empty answer, as when there is no page to ask, becomes nullopt.
std::optional<int> showTapPlaceBeside(UIWebView& page, int place, bool forward) {
    static const QString script = R"((() => {
        const all = %1, step = %3, margin = 15;
        const goesOn = e => e.scrollWidth > e.clientWidth && /auto|scroll/.test(getComputedStyle(e).overflowX);
        let strip = all[%2]?.parentElement;
        while (strip && !goesOn(strip)) strip = strip.parentElement;
        let next = %2 + step;
        while (all[next]?.offsetWidth === 0) next += step;
        if (!strip || !all[next] || !strip.contains(all[next])) return '';
        const box = strip.getBoundingClientRect(), e = all[next].getBoundingClientRect();
        const before = Math.min(e.left - box.left, 0), after = Math.max(e.right - box.right, 0);
        if (!before && !after) return '';
        strip.scrollBy({left: before ? before - margin : after + margin, behavior: 'instant'});
        return next;
    })())";
    const QString answer = page.stringByEvaluatingJavaScript(
        script.arg(tapElements, QString::number(place), forward ? "1" : "-1"));
    return answer.isEmpty() ? std::nullopt : std::optional(answer.toInt());
}
