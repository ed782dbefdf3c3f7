/*
 * Makes MD5 digests and JSON text. A bare number or string gives an empty text, since a
 * QJsonDocument holds only an object or an array.
 */
#include "app/ZQFramework/Category/ZQUtilities.h"

#include "app/ZQFramework/Category/NSString/Digest.h"

#include <QJsonDocument>

QString ZQMD5HexString(const QString& text) { return text.isNull() ? QString() : md5Digest(text); }

QString ZQJSONStringFromObject(const QVariant& object) {
    const auto document = QJsonDocument::fromVariant(object);
    return document.isNull() ? "" : QString::fromUtf8(document.toJson());
}
