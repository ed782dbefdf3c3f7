/*
 * Interface for building an area out of rectangles, paths and other regions and testing what lies
 * in it. Adding to a new region changes nothing until an intersection has narrowed it.
 */
#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// A declaration is enough, as paths are only passed by reference.
class IZQOutputPath;

// An area of whole pixels; at first it covers everything.
class IZQOutputRegion {
public:
    virtual ~IZQOutputRegion() = default;

    virtual void makeInfinite() = 0;
    virtual void intersectRect(const Rect& rect) = 0;
    virtual void intersectPath(const IZQOutputPath& path) = 0;
    virtual void intersectRegion(const IZQOutputRegion& other) = 0;
    virtual bool intersectsRect(const Rect& rect) const = 0;
    virtual bool containsPoint(float x, float y) const = 0;
    virtual bool containsRect(const Rect& rect) const = 0;
    virtual void unionRect(const Rect& rect) = 0;
    virtual void unionPath(const IZQOutputPath& path) = 0;
    virtual void unionRegion(const IZQOutputRegion& other) = 0;
    // (0, 0, -1, -1) when it covers everything.
    virtual Rect getBounds() const = 0;
};

}
