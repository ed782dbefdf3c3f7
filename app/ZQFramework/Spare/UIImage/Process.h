#pragma once

#include "platform/ui/UIImage.h"

// Resampling and cutting. Each answers a new image, with one pixel a point, so that sizes count pixels, as
// for an upload. Any thread.
UIImage resizedImageImageSize(const UIImage& image, const QSizeF& size);
UIImage resizedImageImageInAspectFitWithSize(const UIImage& image, const QSizeF& size); // centred, on nothing
UIImage clipImageWithOriginalImage(const UIImage& image, const QSizeF& size); // only the width counts
UIImage cutFromRect(const UIImage& image, const QRectF& rect);
UIImage clipImage(const UIImage& image, const QRectF& rect, double scale = UIImage::screenScale); // of pixels
UIImage resizedImage(const UIImage& image, const QSizeF& size, Qt::TransformationMode quality);   // no larger
