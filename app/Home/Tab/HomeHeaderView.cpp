/*
 * Feeds a carousel with covers and works out how large they are and where each one stands.
 * headerViewCellFrame gives the size of the middle cover from the screen's width, and
 * carouselPlaceForOffset derives the smaller neighbours from it. A tap is passed on only for the
 * middle cover.
 */
#include "app/Home/Tab/HomeHeaderView.h"

#include "app/Home/Tab/HomeHeaderCoverView.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(HomeHeaderView)

namespace {
constexpr int numberOfVisibleItems = 7, stepsToEdge = numberOfVisibleItems / 2;
constexpr double itemSpacing = 14.5; // by which a cover lies behind its inner neighbour
constexpr double scaleDelta = 0.15;  // by which it is smaller
constexpr QSizeF itemSize{168, 240};
constexpr double highestCover = 195;
constexpr double fanBeyondScreen = 210;
}

HomeHeaderView::HomeHeaderView() {
    carousel->delegate = this;
    carousel->numberOfVisibleItems = numberOfVisibleItems;
    addSubview(carousel);
}

void HomeHeaderView::setItems(const Books& items) {
    books = items;
    // From five books on the row runs in a circle. Up to five it gives by half a step when pulled
    // past its end, with more by a whole one.
    carousel->wraps = books.size() >= numberOfVisibleItems - 2;
    carousel->bounceDistance = books.size() <= numberOfVisibleItems - 2 ? 0.5 : 1;
    carousel->reloadData();
}

void HomeHeaderView::layoutSubviews() {
    UIView::layoutSubviews();
    carousel->setFrame(bounds());
}

QRectF HomeHeaderView::headerViewCellFrame() const {
    const double room =
        UIScreen::mainScreen().bounds().width() + fanBeyondScreen + itemSpacing * 2 * stepsToEdge;
    // The seven scales add up to 1 + 2 * (0.85 + 0.7 + 0.55) = 5.2 widths. A screen 375 wide has
    // room for 375 + 210 + 87 = 672, so the middle cover is about 129 wide; at 414 the limit of
    // 195 in height takes over, with a width of 136.5.
    const double fitting = room / (numberOfVisibleItems - scaleDelta * stepsToEdge * (stepsToEdge + 1));
    const double proportion = itemSize.width() / itemSize.height();
    const double wide = std::min(proportion * highestCover, fitting);
    return {0, 0, wide, wide / proportion};
}

QSizeF HomeHeaderView::intrinsicContentSize() const {
    return {UIView::intrinsicContentSize().width(), headerViewCellFrame().height()};
}

CarouselPlace HomeHeaderView::carouselPlaceForOffset(CarouselView*, double offset) {
    const double steps = std::min<double>(std::abs(offset), stepsToEdge), inner = steps - 1;
    // The distance from the middle in cover widths: half the middle cover, the whole of those
    // between and half of this one. One step gives (1 + 0.85) / 2 = 0.925, two give 1.7. Each step
    // then takes off 14.5 for the overlap.
    const double widths = (inner * (2 - scaleDelta - scaleDelta * inner) + 2 - scaleDelta * steps) / 2;
    const double shift = headerViewCellFrame().width() * widths - itemSpacing * steps;
    // Beyond three steps place and scale stay as they are, while the depth still falls, so farther
    // covers lie behind.
    return {offset < 0 ? -shift : shift, 1 - scaleDelta * steps, -std::abs(offset)};
}

Ref<UIView> HomeHeaderView::carouselViewForItem(CarouselView*, int index, const Ref<UIView>& reusableView) {
    Ref<HomeHeaderCoverView> cover = qobject_cast<HomeHeaderCoverView*>(reusableView.get());
    // A reused cover keeps the frame it was made with; only its book changes.
    if (!cover) cover = make<HomeHeaderCoverView>(headerViewCellFrame());
    cover->showBook(*books[index]);
    return cover;
}

void HomeHeaderView::carouselDidSelectItem(CarouselView*, int index) {
    LogVerbose("clicked:%1", index);
    // The middle cover has the offset 0. Taps on the others emit nothing.
    if (qFuzzyIsNull(carousel->offsetForItemAtIndex(index))) emit itemSelected(index);
}

#include "moc_HomeHeaderView.cpp"
