/*
 * Converts between JSON text and variants through QJsonDocument, with UTF-8 bytes in between.
 */
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"

#include <QJsonDocument>

QVariant dictionaryValue(const QString& text) {
    const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
    return document.isNull() ? QVariant() : document.toVariant();
}

QString NSString::stringValueWithJson(const QVariant& object) {
    const QJsonDocument document = QJsonDocument::fromVariant(object);
    // toJson indents by default and ends with a newline, which trimmed() takes off.
    return document.isNull() ? QString() : QString::fromUtf8(document.toJson()).trimmed();
}
