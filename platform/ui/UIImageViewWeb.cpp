#include "platform/core/network/MissedPictures.h"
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
    const auto show = [=, this](const AsyncTask<ImageCache::Picture>& load) {
        const UIImage image = load.succeeded() ? shown(load.result()) : UIImage();
        setImage(image ? image : placeholder);
        if (completed) completed(image, load.error());
    };
    webImage = ImageCache::shared().load(address, options);
    if (!webImage.isCompleted()) setImage(placeholder);
    webImage.continueWith(this, [=, this](const AsyncTask<ImageCache::Picture>& load) {
        if (load.isCancelled()) return;
        show(load);
        if (!(load == webImage) || !MissedPictures::isMissed(load.error())) return;
        webImage = MissedPictures::await(address, this);
        webImage.continueWith(this, [=, this, before = image_](const auto& late) {
            if (late.succeeded() && image_ == before) show(late); // nothing else has taken its place
        });
    });
}

void UIImageView::cancelCurrentImageLoad() { webImage.cancel(); }
