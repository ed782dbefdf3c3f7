#pragma once

#include "platform/ui/UIView.h"

#include <optional>

// Layout without constraints, for views made in code: a container stacks its items in a row, or places each
// subview against a sibling. A change counts from the container's next layout.
//
//     layoutParams(row).layoutMode = LayoutParams::Linear;
//     layoutParams(title).linearItem = true;
//     layoutParams(title).widthFillMode = LayoutParams::Fill;
struct LayoutParams {
    enum Mode { NoContainer, Linear, Relative };
    enum FillMode { Keep, Fill };
    enum Direction { Horizontal, Vertical };
    // One for each axis. Along the row it places the whole row, across it each item.
    enum Gravity { Bottom = 0, Right = 0, Top = 0x01, CenterY = 0x02, Left = 0x10, CenterX = 0x20 };
    // Which edge of the view lies at which point of its reference, or else of the container's content.
    enum Alignment {
        StartAtStart,
        StartAtEnd,
        StartAtMiddle,
        CenterAtStart,
        CenterAtEnd,
        CenterAtMiddle,
        EndAtStart,
        EndAtEnd,
        EndAtMiddle
    };

    // Of a container.
    int layoutMode = NoContainer;
    UIEdgeInsets padding;
    int linearDirection = Horizontal;
    float linearItemSpace = 0;
    int linearGravity = Top | Left;

    // Of a view in one.
    UIEdgeInsets margin;
    int widthFillMode = Keep;
    int heightFillMode = Keep;

    bool linearItem = false;   // only items are stacked, and only while they are not hidden
    unsigned layoutWeight = 1; // its share of the free room, when it fills

    QPointer<UIView> reference; // a sibling, for each axis that has none of its own
    QPointer<UIView> referenceX, referenceY;
    int alignX = StartAtStart;
    int alignY = StartAtStart;
    // Without either, the origin that the view has when it is first placed is its offset.
    std::optional<QPointF> alignOffset;
    std::optional<QPointF> alignPercentOffset; // in parts of the reference's size
    std::optional<QPointF> firstOrigin;
};

LayoutParams& layoutParams(UIView* view); // kept for as long as the view lives
inline LayoutParams& layoutParams(const Ref<UIView>& view) { return layoutParams(view.get()); }
bool isLayoutContainer(const UIView* view);

void linearLayoutSubviews(UIView& container);
void relativeLayoutSubviews(UIView& container);

namespace UIViewHacker {
void install(); // from now on containers are laid out whenever their view is
}
