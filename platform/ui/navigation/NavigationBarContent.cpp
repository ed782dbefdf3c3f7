/*
 * Lays out one navigation item in a bar: a back button or left items, right items, and a title
 * between them. Changes of the item's title, title view or buttons and of the style run rebuild(),
 * which puts the views in anew and asks for layout; layoutSubviews() then measures both sides and
 * gives the title what is left. Item views can move to another bar, so layout and touches skip a
 * view whose superview is no longer this one.
 */
#include "platform/ui/navigation/NavigationBarContent.h"

#include "platform/ui/Look.h"
#include "platform/ui/input/TapStop.h"

namespace {
// The margin at both ends, and also how far beside an item a touch still counts for it.
constexpr double edge = 15;
constexpr double backEdge = 8; // the arrow has air around it
constexpr double itemGap = 12;

QSizeF sizeOf(const Ref<UIView>& view, bool isCustom) {
    // A custom view that has a size keeps it; others are asked for their natural size and, if that
    // has no width, for the one that fits.
    if (isCustom && !view->size().isEmpty()) return view->size();
    const QSizeF natural = view->intrinsicContentSize();
    return natural.width() > 0 ? natural : view->sizeThatFits({});
}
}

NavigationBarContent::NavigationBarContent(const Ref<UINavigationItem>& item, const Style& style)
    : item(item), style(style), back(UIButton::buttonWithType(UIButton::System)), title(make<UILabel>()) {
    title->setTextAlignment(NSTextAlignment::Center);
    back->accessibilityLabel = "返回";
    setTabTurn(*back, TabTurn::Last);
    back->addTarget(
        this, [this] { emit backTapped(); }, UIControl::TouchUpInside);
    connect(item.get(), &UINavigationItem::titleChanged, this, &NavigationBarContent::rebuild);
    connect(item.get(), &UINavigationItem::titleViewChanged, this, &NavigationBarContent::rebuild);
    connect(item.get(), &UINavigationItem::leftBarButtonItemsChanged, this, &NavigationBarContent::rebuild);
    connect(item.get(), &UINavigationItem::rightBarButtonItemsChanged, this, &NavigationBarContent::rebuild);
    rebuild();
}

void NavigationBarContent::setStyle(const Style& newStyle) {
    style = newStyle;
    rebuild();
}

void NavigationBarContent::rebuild() {
    removeAllSubviews();
    const bool showsBack =
        style.backImage && !item->hidesBackButton() && item->leftBarButtonItems().isEmpty();
    if (showsBack) {
        back->setImage(style.backImage, UIControl::Normal);
        addSubview(back);
    }
    for (const Items& items : {item->leftBarButtonItems(), item->rightBarButtonItems()}) {
        for (const auto& button : items) {
            const auto view = button->view();
            // An item without a view is a plain space, whose width layoutSide() adds.
            if (!view) continue;
            addSubview(view);
            setTabTurn(*view, items == item->leftBarButtonItems() ? TabTurn::Last : TabTurn::Late);
        }
    }
    const auto font = style.titleAttributes.value(NSFontAttributeName).value<UIFont>();
    title->setFont(font ? font : UIFont::boldSystemFontOfSize(Look::titleSize));
    const auto color = style.titleAttributes.value(NSForegroundColorAttributeName).value<QColor>();
    title->setTextColor(color.isValid() ? color : Look::text());
    title->setText(item->title());
    if (item->titleView()) setTabTurn(*item->titleView(), TabTurn::Late);
    addSubview(item->titleView() ? item->titleView() : title);
    setNeedsLayout();
}

void NavigationBarContent::layoutSubviews() {
    UIView::layoutSubviews();
    double left = layoutSide(item->leftBarButtonItems(), true);
    if (back->superview() == this) {
        const QSizeF image = style.backImage.size();
        const double width = qMax(Look::touchSize, image.width() + backEdge);
        back->setFrame({0, 0, width, bounds().height()});
        back->setContentHorizontalAlignment(UIControl::HorizontalLeft);
        back->setContentEdgeInsets(makeInsets(0, backEdge, 0, 0));
        left = width;
    }
    placeTitle(left, bounds().width() - layoutSide(item->rightBarButtonItems(), false));
}

// Lines the items up from an edge inwards; answers how much they take.
double NavigationBarContent::layoutSide(const Items& items, bool fromLeft) {
    // Two items 30 and 40 wide from the left: the first lies at 15, the second at 15 + 30 + 12 =
    // 57, and the answer is 57 + 40 = 97.
    double used = edge;
    bool isFirst = true;
    for (const auto& button : items) {
        const auto view = button->view();
        if (!view) {
            used += button->width;
            continue;
        }
        if (view->superview() != this) continue; // it has moved on to another bar
        if (!std::exchange(isFirst, false)) used += itemGap;
        const bool isCustom = bool(button->customView());
        QSizeF size = sizeOf(view, isCustom);
        if (button->width > 0) size.setWidth(button->width);
        if (!isCustom) size.setHeight(bounds().height());
        const double x = fromLeft ? used : bounds().width() - used - size.width();
        // Rounding the difference before halving it leaves whole or half points: 44 - 29 = 15
        // gives 7.5.
        view->setFrame({QPointF(x, qRound(bounds().height() - size.height()) / 2.0), size});
        used += size.width();
    }
    // Spaces alone take nothing: without a view on this side the title may use all of it.
    return isFirst ? 0 : used;
}

// In the middle of the bar when there is room, else in the middle of what is left.
void NavigationBarContent::placeTitle(double left, double right) {
    const Ref<UIView> view = item->titleView() ? item->titleView() : Ref<UIView>(title);
    if (view->superview() != this) return;
    const double room = qMax(0.0, right - left - 2 * Look::gap);
    QSizeF size = sizeOf(view, bool(item->titleView()));
    size = {qMin(size.width(), room), qMin(size.height(), bounds().height())};
    const double middle = (bounds().width() - size.width()) / 2;
    // In a bar 320 wide with 97 taken on the left, a title of 160 would start at 80 in the middle,
    // so it is pushed to 97 plus the gap. The inner qMax keeps the upper bound from falling below
    // the lower when there is no room.
    const double x =
        qBound(left + Look::gap, middle, qMax(left + Look::gap, right - Look::gap - size.width()));
    // The frame is set without a transform, then the shift of a running step is put back, so that
    // a layout midway does not lose it.
    view->setTransform({});
    view->setFrame({QPointF(x, (bounds().height() - size.height()) / 2), size});
    view->setTransform(QTransform::fromTranslate(titleShift, 0));
}

void NavigationBarContent::showStep(double shift, double opacity) {
    titleShift = shift;
    const Ref<UIView> view = item->titleView() ? item->titleView() : Ref<UIView>(title);
    if (view->superview() == this) view->setTransform(QTransform::fromTranslate(shift, 0));
    setAlpha(opacity);
}

// A finger beside an item, or in the corner behind it, means the item; between them the bar is the bar's.
UIView* NavigationBarContent::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = UIView::hitTest(point, event);
    if (hit != this) return hit;
    UIView* nearest = nullptr;
    double reach = edge;
    for (const auto& button : item->leftBarButtonItems() + item->rightBarButtonItems()) {
        const auto view = button->view();
        if (!view || view->superview() != this) continue;
        const QRectF frame = view->frame();
        // Only the horizontal distance counts, and it is negative within the item's width. For an
        // item from 15 to 45, a touch at 52 is 7 away; at 61 it is 16, beyond the reach of 15.
        const double distance = qMax(frame.left() - point.x(), point.x() - frame.right());
        if (distance > reach) continue;
        nearest = view.get();
        reach = distance;
    }
    // Asked at its centre, the item itself names the view that takes the touch. With no item near,
    // null leaves the touch to what lies behind.
    return nearest ? nearest->hitTest(nearest->bounds().center(), event) : nullptr;
}

#include "moc_NavigationBarContent.cpp"
