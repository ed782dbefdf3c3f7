#include "app/Services/Posting/PictureStore.h"

#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QDateTime>
#include <QDir>
#include <QUrl>

namespace {
const QString pictureFolderName = "UpLoadImages";

QString nameOfPicture(const SaveImageModel& picture) { return QFileInfo(picture.localFileUrl()).fileName(); }
QString fileOfPicture(const SaveImageModel& picture) {
    return PictureStore::folder() + '/' + nameOfPicture(picture);
}

// Uploads go by name, so a later picture has a later one.
QString newPictureName() {
    static qint64 microseconds = 0;
    microseconds = std::max(microseconds + 1, QDateTime::currentMSecsSinceEpoch() * 1000);
    return QString::asprintf("%lld.%06lld.jpg", microseconds / 1'000'000, microseconds % 1'000'000);
}
}

QString PictureStore::folder() {
    const QString path = Sandbox::caches() + '/' + pictureFolderName;
    QDir().mkpath(path);
    return path;
}

bool PictureStore::add(const UIImage& image) {
    const auto picture = make<SaveImageModel>();
    picture->setLocalFileUrl(pictureFolderName + '/' + newPictureName());
    picture->originUrl = picture->localFileUrl();
    const QByteArray jpeg = image.jpegData(0.9);
    if (jpeg.isEmpty() || !Files::writeWithoutWaiting(fileOfPicture(*picture), jpeg)) return false;
    held << picture;
    return true;
}

void PictureStore::adopt(const Pictures& pictures) {
    for (const Ref<SaveImageModel>& picture : pictures)
        if (QFileInfo(fileOfPicture(*picture)).isFile()) held << picture;
}

void PictureStore::remove(int index) {
    if (index < 0 || index >= held.size()) return;
    QFile::remove(fileOfPicture(*held.takeAt(index)));
}

void PictureStore::removeAll() {
    while (!held.isEmpty())
        remove(0);
}

QVariantMap PictureStore::files() const {
    QVariantMap files;
    for (const Ref<SaveImageModel>& picture : held)
        files[nameOfPicture(*picture)] = QUrl::fromLocalFile(fileOfPicture(*picture));
    return files;
}
