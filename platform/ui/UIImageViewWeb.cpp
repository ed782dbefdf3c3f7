#include "platform/ui/UIImageView.h"

namespace {
UIImage shown(const ImageCache::Picture& picture) {
    return picture.data.startsWith("GIF8") ? UIImage::imageWithData(picture.data) : UIImage(picture.image);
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
