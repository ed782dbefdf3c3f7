/*
 * Stores picked pictures as JPEG files in one shared cache folder, while each store lists the
 * records that it holds. The file name links a record, its file, the mentions in drafts and the
 * keys of files(). Removal therefore works in two ways: a store deletes through its own list, and
 * the static functions delete by the names that they find, or don't find, in drafts.
 */
#include "app/Services/Posting/PictureStore.h"

#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Queue.h"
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
    // Counts on from the last name when the clock hasn't moved or was set back. Two pictures in
    // the millisecond 1700000000123 become 1700000000.123000.jpg and 1700000000.123001.jpg.
    microseconds = std::max(microseconds + 1, QDateTime::currentMSecsSinceEpoch() * 1000);
    // The leading zeros keep the order as text too: .000999 comes before .001000.
    return QString::asprintf("%lld.%06lld.jpg", microseconds / 1'000'000, microseconds % 1'000'000);
}

// Wherever a draft has them.
QSet<QString> picturesNamedIn(const QVariant& draft) {
    QSet<QString> names;
    if (draft.typeId() == QMetaType::QString && draft.toString().startsWith(pictureFolderName + '/'))
        names << QFileInfo(draft.toString()).fileName();
    // Lists and maps are searched to any depth, so the layout of a draft doesn't matter here.
    if (draft.typeId() == QMetaType::QVariantList)
        for (const QVariant& part : draft.toList())
            names |= picturesNamedIn(part);
    if (draft.typeId() == QMetaType::QVariantMap)
        for (const QVariant& part : draft.toMap())
            names |= picturesNamedIn(part);
    return names;
}

// Drafts are kept among the defaults; those of posts once lay beside their pictures.
void removeForgottenBefore(const QDateTime& start) {
    QFileInfoList pictures;
    QSet<QString> kept;
    for (const QString& folder : {PictureStore::folder(), Sandbox::library() + "/Preferences"})
        for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files)) {
            if (file.fileName().contains(".broken-")) continue; // set aside, and its drafts are lost
            if (file.suffix() == "jpg")
                pictures << file;
            else if (const QVariant drafts = PropertyList::readFile(file.filePath()); drafts.isValid())
                kept |= picturesNamedIn(drafts);
            else
                return; // it may name any of them
        }
    // Reached only when each file that may hold drafts could be read. A picture changed since
    // `start` is spared, because its draft may have been read before it named the picture.
    for (const QFileInfo& picture : std::as_const(pictures))
        if (picture.lastModified() < start && !kept.contains(picture.fileName()))
            QFile::remove(picture.filePath());
}
}

QString PictureStore::folder() {
    const QString path = Sandbox::caches() + '/' + pictureFolderName;
    QDir().mkpath(path);
    return path;
}

void PictureStore::removeForgotten() {
    // The time is taken at the call and not when the queue gets to the work, so pictures added in
    // between are spared.
    Queue::background().async([start = QDateTime::currentDateTime()] { removeForgottenBefore(start); });
}

void PictureStore::removeNamedIn(const QVariant& draft) {
    for (const QString& name : picturesNamedIn(draft))
        QFile::remove(folder() + '/' + name);
}

QVariantList PictureStore::archive(const Pictures& pictures) {
    QVariantList archive;
    for (const Ref<SaveImageModel>& picture : pictures)
        archive << picture->archive();
    return archive;
}

PictureStore::Pictures PictureStore::unarchive(const QVariantList& archive) {
    Pictures pictures;
    for (const QVariant& picture : archive)
        pictures << SaveImageModel::unarchive(picture.toMap());
    return pictures;
}

bool PictureStore::add(const UIImage& image) {
    const auto picture = make<SaveImageModel>();
    // The folder's name in front is what picturesNamedIn looks for in a draft. The full path is
    // put together anew by fileOfPicture at each use.
    picture->setLocalFileUrl(pictureFolderName + '/' + newPictureName());
    picture->originUrl = picture->localFileUrl();
    const QByteArray jpeg = image.jpegData(0.9);
    // The record joins the list only after this check, so a failure leaves the store as it was.
    if (jpeg.isEmpty() || !Files::writeWithoutWaiting(fileOfPicture(*picture), jpeg)) return false;
    held << picture;
    return true;
}

void PictureStore::adopt(const Pictures& pictures) {
    // Files in a cache folder can vanish while a draft still names them; such pictures are left
    // out. The others are added behind those already held.
    for (const Ref<SaveImageModel>& picture : pictures)
        if (QFileInfo(fileOfPicture(*picture)).isFile()) held << picture;
}

void PictureStore::remove(int index) {
    if (index < 0 || index >= held.size()) return;
    // The record leaves the list whether or not its file can be deleted, which is also what lets
    // removeAll come to an end.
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
