/*
 * Helpers for shaking views, rounding pictures and matching background colours. Work on pixels
 * runs on a background queue and its result goes back to the main one.
 */
#include "app/ZQFramework/Spare/UIView/ZDUtility.h"

#include "platform/core/Log.h"
#include "platform/ui/CAAnimation.h"

#include <QPainterPath>

void shake(UIView* view, double amplitude) {
    QVariantList heights;
    // An amplitude of 10 gives -10, 10, -5, 5, -2, 2 and 0, so each round ends at rest.
    for (const double part : {-1.0, 1.0, -0.5, 0.5, -0.2, 0.2, 0.0})
        heights.append(part * amplitude);
    const auto shaking = make<CAKeyframeAnimation>("transform.translation.y", heights);
    shaking->duration = 0.5;
    shaking->repeatCount = CAAnimation::endless;
    view->layer()->addAnimation(shaking, "shake");
}

void zd_roundedImageWithCornerRadius(const UIImageView* view, double radius,
                                     std::function<void(const UIImage&)> completion) {
    // The image is taken from the view here, before the switch of queues, so the background work
    // never touches the view.
    Queue::background().async([image = view->image(), radius, completion = std::move(completion)] {
        const QRectF area({}, image.size());
        // A square picture becomes a circle this way: 80 points wide gives corners of 40.
        const double corner = radius > 0 ? radius : area.width() / 2;
        const UIImage rounded = UIImage::draw(
            area.size(),
            [&](QPainter& painter) {
                QPainterPath outline;
                outline.addRoundedRect(area, corner, corner);
                // Clipping affects only what is drawn afterwards, so it has to precede the image.
                painter.setClipPath(outline);
                image.drawInRect(painter, area);
            },
            image.scale());
        mainQueue(nullptr, [rounded, completion] {
            if (completion) completion(rounded);
        });
    });
}

void zd_setImageWithURL(UIImageView* view, const QString& address, const QString& placeholderImage,
                        double radius) {
    // The exact comparison works because circleRadius is a marker passed on unchanged, not a
    // computed value. The width is read now; a view that is resized later keeps this radius.
    view->setCornerRadius(radius == circleRadius ? view->width() / 2 : radius);
    view->setImageWithURL(address, UIImage::imageNamed(placeholderImage), ImageCache::RetryFailed,
                          [address](const UIImage&, const Error& error) {
                              if (error) LogWarning("%1: %2", address, error);
                          });
}

void makeBackgroundColorToSuperView(UIView* view) {
    const UIView* around = view->superview();
    // Without a superview the view becomes clear. So it does on a second call in a row, which
    // finds the two colours equal.
    const bool differs = around && around->backgroundColor() != view->backgroundColor();
    view->setBackgroundColor(differs ? around->backgroundColor() : QColor(Qt::transparent));
}
