/*
 * Takes the pictures of a form, checks that they can be decoded, keeps their bytes as sent and
 * serves them under /uploaded/. uploadImageToCdn finds the file fields and has storePicture check
 * and store them one by one. The address ends in .jpg for every format; the stored format decides
 * the content type when the original is served. Smaller sizes are not kept but scaled on request.
 */
#include "standin/uploads/Uploads.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"

#include <QBuffer>
#include <QImageReader>

namespace standin {
STANDIN_TABLE(uploads, "id INTEGER PRIMARY KEY, userId INTEGER, module TEXT, format TEXT, content BLOB, "
                       "created INTEGER")
STANDIN_POSSESSION(uploads)

QJsonObject storePicture(World& world, qint64 user, const QByteArray& content, const QString& module) {
    QBuffer buffer;
    buffer.setData(content);
    QImageReader reader(&buffer);
    // Turns a photo upright by its orientation mark, so one kept as 4000 by 3000 with a quarter
    // turn is reported as 3000 by 4000. It must be set before the read.
    reader.setAutoTransform(true);
    // Detected from the content, as a buffer has no file name. Other formats are not decoded and
    // end like a broken picture, in a null image and a refusal before the insert.
    const QString format = reader.format();
    const QImage image = QStringList{"jpeg", "png", "gif"}.contains(format) ? reader.read() : QImage();
    if (image.isNull()) refuse(Status::BadParameter, "图片无法识别");
    const qint64 id = world.insert(
        "uploads", {{"userId", user}, {"module", module}, {"format", format}, {"content", content}});
    return {{"path", served(QStringLiteral("/uploaded/%1.jpg").arg(id))},
            {"width", image.width()},
            {"height", image.height()}};
}

// In the order in which the pictures were sent.
STANDIN_ACTION(uploadImageToCdn) {
    const qint64 user = call.user();
    // Sorted by where the field's name stands in the raw body, which brings back the order of
    // sending: "b" at 120 comes before "a" at 900.
    QMap<qsizetype, QString> fields;
    for (auto [name, value] : call.request.parameters.asKeyValueRange())
        if (value.typeId() == QMetaType::QByteArray) {
            const qsizetype place = call.request.body.indexOf("name=\"" + name.toUtf8() + '"');
            fields.insert(place < 0 ? fields.size() : place, name);
        }
    if (fields.isEmpty()) refuse(Status::BadParameter, "没有收到图片");
    QJsonArray stored;
    for (const QString& field : fields)
        stored.append(joined(storePicture(world, user, call.file(field), call.text("code", "")),
                             {{"fieldName", field}}));
    return {{"content", stored}};
}

STANDIN_PATH(uploaded, "/uploaded/") {
    const PictureName name(call.rest);
    const Row upload = world.find("uploads", name.stem.toLongLong());
    if (!upload) return {404, {}, {}};
    // Without a size in the name the stored bytes go out untouched.
    if (!name.longestSide)
        return answerWithBytes(upload.bytes("content"), "image/" + upload.text("format").toUtf8(),
                               call.request);
    const QImage image = QImage::fromData(upload.bytes("content"));
    // fitted has worked out both sides from the image's own size, so scaled takes them as they
    // are.
    return answerWithImage(
        image.scaled(name.fitted(image.size()), Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
}
}
