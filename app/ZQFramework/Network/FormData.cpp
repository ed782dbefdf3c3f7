/*
 * Turns the values of a request into what a form can carry: plain strings from texts(), bytes with
 * a file name and type from parts(). Both walk a variant map and choose by the type stored in each
 * variant. In parts() a value may be wrapped in a ZQNetworkPostData, whose name and type are taken
 * over before readContent adds the bytes and fills in what is still empty.
 */
#include "app/ZQFramework/Network/FormData.h"

#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"

#include <QJsonDocument>
#include <QMimeDatabase>

namespace {
QByteArray json(const QVariant& value) {
    return QJsonDocument::fromVariant(value).toJson(QJsonDocument::Compact);
}

bool isContainer(const QVariant& value) {
    const int type = value.typeId();
    return type == QMetaType::QVariantMap || type == QMetaType::QVariantList ||
           type == QMetaType::QStringList;
}

QString textOf(const QVariant& value) {
    // Goes before toString(), which would write "true" and "false".
    if (value.typeId() == QMetaType::Bool) return value.toBool() ? "1" : "0";
    return isContainer(value) ? QString::fromUtf8(json(value)) : value.toString();
}

// Whether the value's content could be had.
bool readContent(const QVariant& value, HTTPFormPart& part) {
    switch (value.typeId()) {
    case QMetaType::QUrl: {
        const auto content = Files::read(value.toUrl().toLocalFile());
        // An empty file still counts as read: only a missing result drops the part, not missing
        // bytes.
        part.content = content.value_or(QByteArray());
        if (part.fileName.isEmpty()) part.fileName = value.toUrl().fileName();
        // Goes by the name that the part carries, so one given with the post data decides over the
        // name of the file on the disk.
        if (part.mimeType.isEmpty()) part.mimeType = QMimeDatabase().mimeTypeForFile(part.fileName).name();
        return content.has_value();
    }
    case QMetaType::QByteArray:
        part.content = value.toByteArray();
        return true;
    case QMetaType::UnknownType: // a field without content
    case QMetaType::QString:
        part.content = value.toString().toUtf8();
        return true;
    case QMetaType::QVariantMap:
        part.content = json(value);
        if (part.content.isEmpty()) LogError("JSONObject->NSData failed");
        return !part.content.isEmpty();
    // Numbers, booleans and lists end up here too, although texts() can write them.
    default:
        LogError("不支持的数据类型");
        return false;
    }
}
}

QVariantMap FormData::texts(const QVariantMap& parameters) {
    QVariantMap texts;
    for (auto [name, value] : parameters.asKeyValueRange())
        texts[name] = value.isNull() ? QVariant() : textOf(value);
    return texts;
}

QList<HTTPFormPart> FormData::parts(const QVariantMap& formData) {
    QList<HTTPFormPart> parts;
    for (auto [name, value] : formData.asKeyValueRange()) {
        HTTPFormPart part{name};
        const auto data = refIn<ZQNetworkPostData>(value);
        if (data) {
            part.fileName = data->fileName();
            part.mimeType = data->mimeType();
        }
        if (readContent(data ? data->value : value, part)) parts << part;
    }
    return parts;
}
