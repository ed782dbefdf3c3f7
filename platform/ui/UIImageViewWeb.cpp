#include "platform/ui/UIImageView.h"

namespace {
// An animation of larger pictures would stand still, and its first one is decoded already.
UIImage shown(const ImageCache::Picture& picture) {
    constexpr qint64 largestMoving = 16'000'000; // pixels
    const bool mayMove = qint64(picture.image.width()) * picture.image.height() <= largestMoving;
    const bool moves = mayMove && picture.data.startsWith("GIF8");
    return moves ? UIImage::imageWithData(picture.data) : UIImage(picture.image);
}
}

void UIImageView::setImageWithURL(const QString& address, const UIImage& placeholder,
                                  ImageCache::Options options, WebImageCompletion completed) {
    cancelCurrentImageLoad();
    if (address.isEmpty()) return setImage(placeholder);
    webImage = ImageCache::shared().load(address, options);
    if (!webImage.isCompleted()) setImage(placeholder);
    webImage.continueWith(this, [=, this](const AsyncTask<ImageCache::Picture>& task) {
        if (task.isCancelled()) return;
        const UIImage image = task.succeeded() ? shown(task.result()) : UIImage();
        setImage(image ? image : placeholder);
        if (completed) completed(image, task.error());
    });
}

void UIImageView::cancelCurrentImageLoad() { webImage.cancel(); }
