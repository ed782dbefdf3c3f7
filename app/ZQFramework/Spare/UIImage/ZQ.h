#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/UIImage.h"

// The image's shape in a colour: flat, or with the image's own shading.
UIImage imageWithTintColor(const UIImage& image, const QColor& color,
                           QPainter::CompositionMode mode = QPainter::CompositionMode_DestinationIn);
inline UIImage imageWithGradientTintColor(const UIImage& image, const QColor& color) {
    return imageWithTintColor(image, color, QPainter::CompositionMode_Overlay);
}

// Named images that stretch, or repeat, their middle.
UIImage resizedImageWithName(const QString& name, double leftWidthMultiple = 0.5,
                             double topCapHeightMultiple = 0.5);
UIImage resizedByModeTileWithName(const QString& name);
UIImage imageForResourcePath(const QString& name, const QString& type); // from the application's own files

// The picture to share with a link; the placeholder when there is no address. Not called when it can't be
// had.
void shareImageWithImageUrl(const QString& address, const std::function<void(const UIImage&)>& completed);

// Waits for the download, so not for the main thread. No image when it can't be had.
UIImage downImageWithImageUrl(const QString& address);

// The first frame of a local video, the right way up; no image when there is none.
UIImage getThumbnailImageWithVideoPath(const QString& path);

AsyncTask<UIImage> getImageWithCacheKey(const QString& key); // as storeImage kept it
