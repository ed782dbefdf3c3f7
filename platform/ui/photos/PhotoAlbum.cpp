/*
 * Stores photos as files in one folder and reads them back as images no larger than asked. Listing
 * and saving both go through folder(), which writes the sample pictures when the folder doesn't
 * exist yet. save() encodes and writes on the background queue, then settles its task on the main
 * one.
 */
#include "platform/ui/photos/PhotoAlbum.h"

#include "platform/core/Files.h"
#include "platform/core/PictureReader.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/photos/SamplePhotos.h"

#include <QDir>
#include <QUuid>

namespace {
constexpr double albumQuality = 0.92;

Error writeToAlbum(const UIImage& image, const QString& folder) {
    Error error;
    // JPEG has no alpha, so a picture that has it goes to PNG.
    const bool isClear = image.hasAlpha();
    const QByteArray data = isClear ? image.pngData() : image.jpegData(albumQuality);
    if (data.isEmpty()) {
        error.domain = "PhotoAlbum";
        error.reason = "there is no picture to save";
        return error;
    }
    const QString name = QUuid::createUuid().toString(QUuid::Id128) + (isClear ? ".png" : ".jpg");
    Files::writeAtomically(folder + "/IMG_" + name, data, Files::Readers::Everybody, &error);
    return error;
}
}

QString PhotoAlbum::folder() {
    const QString path = Sandbox::home() + "/Photos";
    if (QFileInfo::exists(path)) return path;
    // Counts down so that sample 0 is written last: photoPaths() sorts by time, which puts
    // IMG_0001.jpg ahead of IMG_0009.jpg.
    for (int number = SamplePhotos::count() - 1; number >= 0; number--) {
        Files::writeAtomically(path + QString("/IMG_%1.jpg").arg(number + 1, 4, 10, QChar('0')),
                               SamplePhotos::draw(number).jpegData(albumQuality));
    }
    return path;
}

QStringList PhotoAlbum::photoPaths() {
    const QStringList kinds{"*.jpg", "*.jpeg", "*.png", "*.gif", "*.bmp", "*.webp"};
    QStringList paths;
    for (const QFileInfo& file : QDir(folder()).entryInfoList(kinds, QDir::Files, QDir::Time))
        paths << file.filePath();
    return paths;
}

UIImage PhotoAlbum::imageAt(const QString& path, int longestSide) {
    PictureReader reader(path);
    reader.fitInto({longestSide, longestSide});
    const QImage pixels = reader.read();
    return pixels.isNull() ? UIImage() : UIImage(pixels);
}

AsyncTask<> PhotoAlbum::save(const UIImage& image) {
    AsyncTask<> saving;
    Queue::background().async([saving, image, album = folder()] {
        // The capture calls writeToAlbum() while the closure is being made, still on the
        // background queue; the body alone runs on the main thread.
        mainQueue(nullptr, [saving = saving, error = writeToAlbum(image, album)]() mutable {
            if (error)
                saving.fail(error);
            else
                saving.complete();
        });
    });
    return saving;
}
