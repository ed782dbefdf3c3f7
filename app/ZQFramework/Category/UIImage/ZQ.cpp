/*
 * Encodes an image as PNG, without loss, and stores the bytes in the shared cache.
 */
#include "app/ZQFramework/Category/UIImage/ZQ.h"

#include "platform/core/network/ImageCache.h"

void storeImage(const UIImage& image, const QString& key) {
    ImageCache::shared().store(image.pngData(), key);
}
