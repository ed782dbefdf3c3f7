#pragma once

#include "platform/ui/UIImage.h"

#include <QPainterPath>

#include <numbers>

// Round corners and blurs. Each answers a new image. Any thread.

// The image stretched to the size, and of it what lies within the outline.
UIImage clipToOutline(const UIImage& image, const QSizeF& size, const QPainterPath& outline,
                      double scale = UIImage::screenScale);
UIImage clipToRadius(const UIImage& image, double radius, const QSizeF& size); // as sharp as the screen

// Blurs, changes the saturation (1 keeps it) and lays a tint over it; with a mask only where that is opaque.
// No image for an empty one.
UIImage imageByBlurRadius(const UIImage& image, double radius, const QColor& tintColor,
                          QPainter::CompositionMode tintMode, double saturation,
                          const UIImage& maskImage = {});

// Each pixel becomes the mean of the box around it, in each pass.
void boxBlur(QImage& pixels, int box, int passes);
// Three boxes of this width come close to a Gaussian blur.
inline double gaussianBox(double radius) { return radius * 3 * std::sqrt(2 * std::numbers::pi) / 4 + 0.5; }
