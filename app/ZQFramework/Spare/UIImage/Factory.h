#pragma once

#include "platform/ui/UIImage.h"

// Images made in code. The first has one pixel a point.
UIImage imagePureColorWithRect(const QRectF& rect, const QColor& color); // as large as the rectangle

// The others are as sharp as the screen.
UIImage imageWithWithColor(const QColor& color, const QSizeF& size, double cornerRadius = 0);
UIImage imageWithRadius(double radius, const QColor& color, double borderWidth = 0,
                        const QColor& borderColor = {}); // a circle
UIImage clearImageWithSize(const QSizeF& size);
UIImage drawStrToImage(const UIImage& image, const QString& caption,
                       int fontSize); // the caption stands below

inline UIImage originalRenderingImage(const UIImage& image) { // never drawn in the tint's colour
    return image.imageWithRenderingMode(UIImage::AlwaysOriginal);
}
