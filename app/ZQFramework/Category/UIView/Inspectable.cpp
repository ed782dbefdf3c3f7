/*
 * Rounds each corner of a view by its own radius through a mask layer. The radii are kept as
 * values attached to the view, and every change or new geometry rebuilds the whole path from all
 * four. So a setter needs to store only its own corner before the mask is shaped.
 */
#include "app/ZQFramework/Category/UIView/Inspectable.h"

#include "platform/ui/CAShapeLayer.h"

namespace {
const QByteArray topLeft = "cornerTopLeftRadius";
const QByteArray topRight = "cornerTopRightRadius";
const QByteArray bottomLeft = "cornerBottomLeftRadius";
const QByteArray bottomRight = "cornerBottomRightRadius";

// A QVariant that holds nothing converts to 0, which cornerPath draws as a square corner.
double radius(const UIView* view, const QByteArray& corner) { return view->attached(corner).toDouble(); }

// Clockwise from the top left corner.
QPainterPath cornerPath(const UIView* view) {
    const QRectF bounds = view->bounds();
    QPainterPath path;
    // Here outward points from the view's middle to the corner, and the arc's centre lies a radius
    // back along it. At the top right of a 100 by 60 view, a radius of 10 puts the centre at (90,
    // 10), and the arc runs from (90, 0) to (100, 10). Qt counts angles counterclockwise, so -90
    // goes clockwise. arcTo also draws the straight edge up to its start, which is why the corners
    // must come in order.
    const auto corner = [&](double radius, QPointF edge, QPointF outward, double angle) {
        if (radius <= 0) return path.lineTo(edge);
        const QPointF center = edge - outward * radius;
        path.arcTo(QRectF(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius), angle, -90);
    };
    path.moveTo(bounds.left(), bounds.top() + radius(view, topLeft));
    corner(radius(view, topLeft), bounds.topLeft(), {-1, -1}, 180);
    corner(radius(view, topRight), bounds.topRight(), {1, -1}, 90);
    corner(radius(view, bottomRight), bounds.bottomRight(), {1, 1}, 0);
    corner(radius(view, bottomLeft), bounds.bottomLeft(), {-1, 1}, 270);
    path.closeSubpath();
    return path;
}

void shapeMask(const UIView* view, CAShapeLayer* mask) {
    mask->setFrame(view->bounds());
    mask->setPath(cornerPath(view));
}

void setRadius(UIView* view, const QByteArray& corner, double radius) {
    // Stored first, because shapeMask reads the radii back from the view.
    view->attach(corner, radius);
    Ref<CAShapeLayer> mask(qobject_cast<CAShapeLayer*>(view->layer()->mask()));
    // A mask of another kind fails the cast and is replaced. The connection is made only along
    // with a new mask, so setting four corners doesn't connect four times. With the mask as its
    // context it ends when the mask is destroyed, which keeps the raw pointer in the lambda valid.
    if (!mask) {
        mask = make<CAShapeLayer>();
        view->layer()->setMask(mask);
        QObject::connect(view, &UIView::geometryChanged, mask.get(),
                         [view, mask = mask.get()] { shapeMask(view, mask); });
    }
    shapeMask(view, mask.get());
}
}

void setCornerTopLeftRadius(UIView* view, double radius) { setRadius(view, topLeft, radius); }
void setCornerTopRightRadius(UIView* view, double radius) { setRadius(view, topRight, radius); }
void setCornerBottomLeftRadius(UIView* view, double radius) { setRadius(view, bottomLeft, radius); }
void setCornerBottomRightRadius(UIView* view, double radius) { setRadius(view, bottomRight, radius); }
