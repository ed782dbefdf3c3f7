/*
 * Tints, loads and fetches images. Tinting draws at once, the named images come from the
 * application's files, and pictures from an address or a cache arrive later through a callback or
 * a task. The exception is downImageWithImageUrl, which holds up its caller until the transfer has
 * ended.
 */
#include "app/ZQFramework/Spare/UIImage/ZQ.h"

#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/PictureReader.h"
#include "platform/core/Queue.h"
#include "platform/core/network/HTTPTransfer.h"
#include "platform/core/network/ImageCache.h"
#include "platform/services/VideoFrames.h"

#include <future>

// With DestinationIn the colour stays only where the image is opaque, which gives a flat shape.
// Other modes, such as Overlay, first mix the image's shading into the full rectangle of colour,
// so a second pass with DestinationIn has to cut it to the image's shape.
UIImage imageWithTintColor(const UIImage& image, const QColor& color, QPainter::CompositionMode mode) {
    const QRectF area({}, image.size());
    return UIImage::draw(area.size(), [&](QPainter& painter) {
        painter.fillRect(area, color);
        painter.setCompositionMode(mode);
        image.drawInRect(painter, area);
        if (mode == QPainter::CompositionMode_DestinationIn) return;
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        image.drawInRect(painter, area);
    });
}

UIImage resizedImageWithName(const QString& name, double leftWidthMultiple, double topCapHeightMultiple) {
    const UIImage image = UIImage::imageNamed(name);
    if (!image) return image;
    // The caps are cut to whole points: a width of 25 with 0.5 gives 12.
    return image.stretchableImage(int(image.size().width() * leftWidthMultiple),
                                  int(image.size().height() * topCapHeightMultiple));
}

UIImage resizedByModeTileWithName(const QString& name) {
    const UIImage image = UIImage::imageNamed(name);
    if (!image) return image;
    const double x = image.size().width() * 0.3, y = image.size().height() * 0.3;
    return image.resizableImageWithCapInsets({x, y, x, y}, UIImage::Tile);
}

UIImage imageForResourcePath(const QString& name, const QString& type) {
    const QString path = Bundle::pathForResource(name + '.' + type);
    return path.isNull() ? UIImage() : UIImage::imageWithContentsOfFile(path);
}

void shareImageWithImageUrl(const QString& address, const std::function<void(const UIImage&)>& completed) {
    // Here completed runs before this function returns; with an address it runs once the picture
    // has loaded.
    if (address.isEmpty()) return completed(UIImage::imageNamed("avatar_placeholder"));
    ImageCache::shared().load(address).then(
        nullptr, [completed](const ImageCache::Picture& picture) { completed(UIImage(picture.image)); });
}

UIImage downImageWithImageUrl(const QString& address) {
    // Waiting here would freeze the interface, and would never end if the answer needed this
    // thread.
    if (onMainThread()) {
        LogError("The main thread must not wait for a picture");
        return {};
    }
    // Shared because a promise can't be copied along with the handler, and because the waiting
    // function may return while set_value is still finishing.
    const auto body = std::make_shared<std::promise<QByteArray>>();
    HTTPTransfer::start(HTTPRequest::get(address))
        ->task()
        .continueWith(nullptr, [body](const AsyncTask<HTTPResponse>& answer) {
            // A failure must set a value too, or the wait below would not end. The empty body then
            // yields no image.
            body->set_value(answer.succeeded() ? answer.result().body : QByteArray());
        });
    // Blocks until the handler has run; the picture is then decoded on the calling thread.
    return UIImage(PictureReader::imageIn(body->get_future().get()));
}

UIImage getThumbnailImageWithVideoPath(const QString& path) { return UIImage(VideoFrames::firstFrame(path)); }

AsyncTask<UIImage> getImageWithCacheKey(const QString& key) {
    return ImageCache::shared().imageOnDisk(key).then(nullptr,
                                                      [](const QImage& image) { return UIImage(image); });
}
