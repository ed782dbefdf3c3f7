/*
 * Declares a region of whole pixels with union, intersection and containment tests. It holds a
 * single QRegion, and most operations are one set operation on that after the argument has been
 * rounded to pixels.
 */
#pragma once

#include "engine/canvas/IZQOutputRegion.h"

#include <QPainterPath>
#include <QRegion>

namespace engine {

// The pixels whose corners a shape reaches when it is rounded to whole ones.
QRegion regionOf(const QPainterPath& path);
QRegion regionOf(const Rect& rect);

class COutputRegion : public IZQOutputRegion {
public:
    void makeInfinite() override { region = everything(); }
    void intersectRect(const Rect& rect) override { region &= regionOf(rect); }
    void intersectPath(const IZQOutputPath& path) override;
    void intersectRegion(const IZQOutputRegion& other) override { region &= of(other); }
    bool intersectsRect(const Rect& rect) const override { return region.intersects(regionOf(rect)); }
    bool containsPoint(float x, float y) const override;
    // Nothing of the rectangle may remain once the region is taken away. One that rounds to no
    // pixels is therefore contained in any region.
    bool containsRect(const Rect& rect) const override { return regionOf(rect).subtracted(region).isEmpty(); }
    void unionRect(const Rect& rect) override { region |= regionOf(rect); }
    void unionPath(const IZQOutputPath& path) override;
    void unionRegion(const IZQOutputRegion& other) override { region |= of(other); }
    Rect getBounds() const override;

    // The argument must really be a COutputRegion, as the cast is not checked.
    static const QRegion& of(const IZQOutputRegion& region) {
        return static_cast<const COutputRegion&>(region).region;
    }

private:
    static QRegion everything();

    // A new region covers everything, so intersecting it with a shape yields that shape, while a
    // union changes nothing until it has been narrowed.
    QRegion region = everything();
};

}
