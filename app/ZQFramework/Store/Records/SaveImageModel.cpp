/*
 * Holds a picked picture as an address at the server and a path below the caches folder, and makes
 * its thumbnail from the local file on demand. The archive carries the two addresses alone, so an
 * unarchived picture makes its thumbnail anew when asked.
 */
#include "app/ZQFramework/Store/Records/SaveImageModel.h"

#include "platform/core/Log.h"
#include "platform/core/PictureReader.h"
#include "platform/core/Sandbox.h"

namespace {
constexpr double longestSide = 110; // in points

UIImage thumbnailOf(const QString& path) {
    PictureReader reader(path);
    // The box is in pixels: at a screen scale of 2 it is 220 by 220.
    reader.fitInto(QSize(1, 1) * longestSide * UIImage::screenScale);
    const QImage image = reader.read();
    if (!image.isNull()) return UIImage(image, UIImage::screenScale);
    LogWarning("no thumbnail of %1: %2", path, reader.errorString());
    return {};
}
}

void SaveImageModel::setLocalFileUrl(const QString& path) {
    file = path;
    // Without this, thumbnail() would go on returning the picture of the former file.
    small = {};
}

UIImage SaveImageModel::thumbnail() {
    if (!small && !file.isEmpty()) small = thumbnailOf(Sandbox::caches() + '/' + file);
    return small;
}

QVariantMap SaveImageModel::archive() const { return {{"originUrl", originUrl}, {"localFileUrl", file}}; }

Ref<SaveImageModel> SaveImageModel::unarchive(const QVariantMap& archive) {
    const auto image = make<SaveImageModel>();
    image->originUrl = archive["originUrl"].toString();
    image->file = archive["localFileUrl"].toString();
    return image;
}

#include "moc_SaveImageModel.cpp"
