#pragma once

#include "platform/ui/UIImage.h"

// Resampling. Each answers a new image, or the same one when there is nothing to do. Any thread.

UIImage thumbnailImageWithWidth(const UIImage& image, int width); // its longer side, in points of the screen
UIImage resizedImage(const UIImage& image, const QSizeF& size, const QTransform& transform,
                     bool drawTransposed, Qt::TransformationMode quality);
UIImage redrawnUpright(const UIImage& image, const QSizeF& size, Qt::TransformationMode quality);
UIImage fixOrientation(const UIImage& image); // with upright pixels

// At the image's own scale. An image within the limit stays as it is.
UIImage scaleToSize(const UIImage& image, const QSizeF& size);
UIImage scaleToLimitSize(const UIImage& image, const QSizeF& limit);  // fits into the limit
UIImage scaleToLimitSize2(const UIImage& image, const QSizeF& limit); // covers the limit

// What turns the image's pixels upright within a size.
QTransform transformForOrientation(const UIImage& image, const QSizeF& size);
