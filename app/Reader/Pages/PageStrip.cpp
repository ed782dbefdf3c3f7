/*
 * Places the page views by their x in the scroll view and finds the current page and its
 * neighbours again from those positions. At rest the pages lie one step apart; a slide or a fade
 * lays them over one another, so it keeps its own record of who is who until lineUp restores the
 * row. recenter moves the row back to the middle of the strip, which leaves room to scroll either
 * way.
 */
#include "app/Reader/Pages/PageStrip.h"

#include <algorithm>

namespace {
// With a width of 400 the middle lies at 4999 * 400 = 1999600, and recenter makes the content 9999
// widths long, as much before the middle page as after it.
constexpr int stepsOnEachSide = 4999;

void addShadow(UIView* view) {
    if (!view) return;
    view->setClipsToBounds(false);
    view->setShadowColor(Qt::black);
    view->layer()->setShadowRadius(5);
    view->setShadowOpacity(0.7);
}

void removeShadow(UIView* view) {
    if (!view) return;
    view->setShadowOpacity(0);
    view->setClipsToBounds(true);
}
}

double PageStrip::centerOffset() const { return stepsOnEachSide * step(); }

UIView* PageStrip::current() const {
    if (isSliding()) return slide.current.get();
    const QList<Ref<UIView>>& pages = scrollView.subviews();
    const auto nearest = std::ranges::min_element(
        pages, {}, [this](const Ref<UIView>& page) { return std::abs(page->x() - offset()); });
    return nearest == pages.end() ? nullptr : nearest->get();
}

UIView* PageStrip::neighbour(PageSide side) const {
    if (isSliding()) return (side == PrevSide ? slide.prev : slide.next).get();
    // In a fade both pages have the same x, and current() finds fade.to, because fadeTo has moved
    // fade.from to the end of the subviews. Distances can't tell them apart, so the page left
    // behind is named here.
    if (isFading() && side == opposite(fade.side)) return fade.from.get();
    const double middle = currentOffset();
    UIView* nearest = nullptr;
    for (const Ref<UIView>& page : scrollView.subviews()) {
        // Positive only on the wanted side: with the middle at 800, a page at 400 has the distance
        // (400 - 800) * -1 = 400 towards PrevSide.
        const auto distance = [&](const UIView* view) { return (view->x() - middle) * int(side); };
        if (distance(page.get()) > 0 && (!nearest || distance(page.get()) < distance(nearest)))
            nearest = page.get();
    }
    return nearest;
}

double PageStrip::currentOffset() const {
    if (isSliding()) return slide.home;
    return current() ? current()->x() : offset();
}

void PageStrip::showOnly(const Ref<UIView>& view) {
    scrollView.removeAllSubviews();
    if (view) scrollView.addSubview(view);
    recenter();
}

void PageStrip::addNeighbour(const Ref<UIView>& view, PageSide side) {
    // The page that fades in still lies on the old one, so its later place is reckoned: from 800
    // with a step of 400 towards NextSide, home is 1200 and the page after it goes to 1600.
    const double home = isFading() ? fade.from->x() + int(fade.side) * step() : currentOffset();
    view->setFrame(frameAt(home + int(side) * step()));
    scrollView.addSubview(view);
    if (!isSliding()) return;
    (side == PrevSide ? slide.prev : slide.next) = view;
    followSlide();
}

void PageStrip::removeUnnecessaryPages() {
    const double middle = currentOffset();
    // Walks through a copy, since removing a page changes the list of subviews.
    for (const Ref<UIView>& page : QList(scrollView.subviews()))
        if (std::abs(page->x() - middle) > 1.5 * step()) page->removeFromSuperview();
}

void PageStrip::recenter() {
    // The three are looked up before any frame changes, because the lookup itself goes by
    // position.
    const QList<Ref<UIView>> row{neighbour(PrevSide), current(), neighbour(NextSide)};
    for (const Ref<UIView>& page : QList(scrollView.subviews()))
        if (!row.contains(page)) page->removeFromSuperview();
    for (int i = 0; i < row.size(); ++i)
        if (row[i]) row[i]->setFrame(frameAt(centerOffset() + (i - 1) * step()));
    scrollView.setContentSize({2 * centerOffset() + step(), scrollView.height()});
    scrollView.setContentOffset({centerOffset(), 0});
}

void PageStrip::beginSlide() {
    // The right side is evaluated while slide is still empty, so these calls still search by
    // position.
    slide = {neighbour(PrevSide), current(), neighbour(NextSide), currentOffset()};
    followSlide();
}

// Of the two pages in sight the earlier one moves with the strip, and the later one stays still below it.
void PageStrip::followSlide() {
    if (!isSliding()) return;
    // With home at 800 and a step of 400, offset 900 puts the next page at 900, still on the
    // screen, while the current one stays at 800 and moves out above it. At offset 700 the current
    // page is held at 700 and the previous one comes in over it from 400.
    const bool isBackward = offset() < slide.home;
    slide.current->setX(isBackward ? offset() : slide.home);
    if (slide.next) slide.next->setX(isBackward ? slide.home + step() : offset());
    UIView* upper = (isBackward ? slide.prev : slide.current).get();
    if (upper && scrollView.subviews().last() != upper) scrollView.bringSubviewToFront(upper);
    removeShadow((isBackward ? slide.current : slide.prev).get());
    addShadow(upper);
}

void PageStrip::endSlide() {
    const Slide ended = std::exchange(slide, {});
    // The previous page needs no such step, as followSlide doesn't move it.
    ended.current->setX(ended.home);
    if (ended.next) ended.next->setX(ended.home + step());
    removeShadow(ended.current.get());
    removeShadow(ended.prev.get());
}

void PageStrip::fadeTo(PageSide side, double duration, const UIView::Completion& completion) {
    // The neighbour must have been loaded before, since fade.to is used without a check.
    fade = {current(), neighbour(side), side};
    scrollView.bringSubviewToFront(fade.from.get());
    fade.to->setFrame(fade.from->frame());
    fade.to->setAlpha(0);
    UIView::animate(
        duration,
        [this] {
            fade.from->setAlpha(0);
            fade.to->setAlpha(1);
        },
        completion);
}

void PageStrip::endFade() {
    const Fade ended = std::exchange(fade, {});
    for (const Ref<UIView>& page : {ended.from, ended.to}) {
        page->layer()->removeAllAnimations();
        page->setAlpha(1);
    }
    // Puts the new page back into the row beside the old one; until then both share one x.
    ended.to->setX(ended.from->x() + int(ended.side) * step());
}

void PageStrip::lineUp() {
    if (isSliding()) endSlide();
    if (isFading()) endFade();
}
