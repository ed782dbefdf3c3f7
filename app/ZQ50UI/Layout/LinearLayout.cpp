#include "app/ZQ50UI/Layout/LayoutAxis.h"

namespace {
class LinearLayout {
public:
    explicit LinearLayout(UIView& container)
        : container(container),
          row(layoutParams(&container)),
          axis{row.linearDirection != LayoutParams::Horizontal} {
        for (const Ref<UIView>& view : container.subviews()) {
            if (layoutParams(view).linearItem && !view->isHidden()) items << view;
        }
    }

    void run() const {
        const double unit = lengthOfOneWeight();
        double length = gaps();
        for (const Ref<UIView>& item : items)
            length += lengthOf(item, unit) + axis.around(layoutParams(item).margin);

        double position = startFor(axis, length);
        for (const Ref<UIView>& item : items) {
            const UIEdgeInsets& margin = layoutParams(item).margin;
            const QRectF place =
                axis.rect({position + axis.before(margin), lengthOf(item, unit)}, across(item));
            item->setFrame(axis.isVertical ? item->transform().mapRect(place) : place);
            position += axis.of(item->frame().size()) + axis.around(margin) + row.linearItemSpace;
        }
    }

private:
    double gaps() const { return (items.size() - 1) * row.linearItemSpace; }

    double lengthOfOneWeight() const {
        double weights = 0, free = axis.content(container).length - gaps();
        for (const Ref<UIView>& item : items) {
            const LayoutParams& params = layoutParams(item);
            free -= axis.around(params.margin);
            if (axis.fillMode(params) == LayoutParams::Fill)
                weights += params.layoutWeight;
            else
                free -= axis.of(item->frame().size());
        }
        return weights == 0 || std::isnan(free) ? 0 : free / weights;
    }

    double lengthOf(const Ref<UIView>& item, double unit) const {
        const LayoutParams& params = layoutParams(item);
        const bool keeps = axis.fillMode(params) == LayoutParams::Keep;
        return keeps ? axis.of(item->frame().size()) : unit * params.layoutWeight;
    }

    LayoutSpan across(const Ref<UIView>& item) const {
        const LayoutAxis cross = axis.other();
        const LayoutParams& params = layoutParams(item);
        const double margins = cross.around(params.margin);
        const bool fills = cross.fillMode(params) == LayoutParams::Fill;
        const double length =
            fills ? cross.content(container).length - margins : cross.of(item->frame().size());
        return {startFor(cross, length + margins) + cross.before(params.margin), length};
    }

    // Where the gravity puts something of this length.
    double startFor(LayoutAxis on, double length) const {
        const LayoutSpan content = on.content(container);
        if (row.linearGravity & (on.isVertical ? LayoutParams::Top : LayoutParams::Left))
            return content.start;
        const bool centres =
            row.linearGravity & (on.isVertical ? LayoutParams::CenterY : LayoutParams::CenterX);
        return content.start + (content.length - length) / (centres ? 2 : 1);
    }

    UIView& container;
    const LayoutParams& row;
    const LayoutAxis axis;
    QList<Ref<UIView>> items;
};
}

void linearLayoutSubviews(UIView& container) {
    LinearLayout(container).run();
    for (const Ref<UIView>& view : container.subviews()) {
        if (isLayoutContainer(view.get())) view->setNeedsLayout();
    }
}
