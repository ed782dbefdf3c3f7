#include "app/ZQ50UI/Layout/LayoutAxis.h"

#include <QSet>

namespace {
class RelativeLayout {
public:
    explicit RelativeLayout(UIView& container) : container(container) {}

    // A view's reference is placed before it. A circle of references is cut where it comes round.
    void place(UIView* view) {
        if (met.contains(view)) return;
        met << view;
        LayoutParams& params = layoutParams(view);
        if (params.reference && params.reference->superview() != &container) params.reference = nullptr;
        if (params.reference) place(params.reference);

        if (!params.firstOrigin) params.firstOrigin = view->origin();
        const LayoutAxis horizontal{false};
        const QRectF frame = horizontal.rect(spanOf(view, horizontal), spanOf(view, horizontal.other()));
        view->setFrame(view->transform().mapRect(frame));
        if (isLayoutContainer(view)) view->setNeedsLayout();
    }

private:
    enum Edge { Start, Center, End };

    static UIView* referenceOf(const LayoutParams& params, LayoutAxis axis) {
        UIView* own = axis.isVertical ? params.referenceY : params.referenceX;
        return own ? own : params.reference.data();
    }

    static double offsetOf(const LayoutParams& params, LayoutAxis axis) {
        if (params.alignOffset) return axis.of(*params.alignOffset);
        if (!params.alignPercentOffset) return axis.of(*params.firstOrigin);
        const UIView* reference = referenceOf(params, axis);
        return reference ? axis.of(*params.alignPercentOffset) * axis.of(reference->frame().size()) : 0;
    }

    // The reference with its margins, or else the whole content; counted from the content's start.
    LayoutSpan anchorBox(const LayoutParams& params, LayoutAxis axis) const {
        const LayoutSpan content = axis.content(container);
        UIView* reference = referenceOf(params, axis);
        if (!reference) return {0, content.length};
        const UIEdgeInsets& margin = layoutParams(reference).margin;
        return {axis.of(reference->origin()) - axis.before(margin) - content.start,
                axis.of(reference->frame().size()) + axis.around(margin)};
    }

    static double filledLength(Edge edge, double point, double room) {
        if (edge == Center) return 2 * std::min(point, room - point);
        return edge == Start ? room - point : point;
    }

    LayoutSpan spanOf(UIView* view, LayoutAxis axis) const {
        const LayoutParams& params = layoutParams(view);
        const LayoutSpan content = axis.content(container);
        const double margins = axis.around(params.margin), offset = offsetOf(params, axis);
        LayoutSpan outer{offset, axis.of(view->size()) + margins};

        const int alignment = axis.isVertical ? params.alignY : params.alignX;
        if (alignment >= LayoutParams::StartAtStart && alignment <= LayoutParams::EndAtMiddle) {
            constexpr double pointShares[] = {0, 1, 0.5}, edgeShares[] = {0, 0.5, 1};
            const Edge edge = Edge(alignment / 3);
            const LayoutSpan box = anchorBox(params, axis);
            const double point = box.start + box.length * pointShares[alignment % 3] + offset;
            if (axis.fillMode(params) == LayoutParams::Fill)
                outer.length = filledLength(edge, point, content.length);
            outer.start = point - outer.length * edgeShares[edge];
        }
        return {content.start + outer.start + axis.before(params.margin), outer.length - margins};
    }

    UIView& container;
    QSet<UIView*> met;
};
}

void relativeLayoutSubviews(UIView& container) {
    RelativeLayout layout(container);
    for (const Ref<UIView>& view : QList(container.subviews()))
        layout.place(view.get());
}
