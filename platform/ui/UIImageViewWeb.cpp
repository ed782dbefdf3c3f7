/*
 * Fetches a web picture for the view and puts the placeholder in its place while the load is
 * pending or when it fails. A picture that MissedPictures counts as missed is awaited further and
 * still shown if it comes late. webImage holds the latest task, so a new request cancels the one
 * before.
 */
#include "platform/core/PictureReader.h"
#include "platform/core/network/MissedPictures.h"
#include "platform/ui/UIImageView.h"

#include <QBuffer>

namespace {
// An animation that is too large to be shown as it is stands still.
UIImage shown(const ImageCache::Picture& picture) {
    // Both GIF signatures, GIF87a and GIF89a, begin with these four bytes.
    if (!picture.data.startsWith("GIF8")) return UIImage(picture.image);
    QBuffer file;
    file.setData(picture.data);
    const bool isWhole = PictureReader(&file).size() == picture.image.size();
    return isWhole ? UIImage::imageWithData(picture.data) : UIImage(picture.image);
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
    // A load that is already complete skips the placeholder, so it doesn't flash up before the
    // picture.
    if (!webImage.isCompleted()) setImage(placeholder);
    webImage.continueWith(this, [=, this](const AsyncTask<ImageCache::Picture>& load) {
        if (load.isCancelled()) return;
        show(load);
        // show() runs the caller's completion, which may have asked for another picture; this load
        // then has no more say.
        if (!(load == webImage) || !MissedPictures::isMissed(load.error())) return;
        webImage = MissedPictures::await(address, this);
        // The image is noted after show(), so it is normally the placeholder. The completion can
        // run twice: with the error, then with the late picture.
        webImage.continueWith(this, [=, this, before = image_](const auto& late) {
            if (late.succeeded() && image_ == before) show(late); // nothing else has taken its place
        });
    });
}

void UIImageView::cancelCurrentImageLoad() { webImage.cancel(); }
