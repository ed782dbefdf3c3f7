#include "app/ZQFramework/Category/NSString/Operation.h"

#include <QRegularExpression>

QStringList split(const QString& text, const QString& separator) {
    return text.isEmpty() ? QStringList() : text.split(separator);
}

QString htmlString(const QString& text) {
    QString html = text;
    return html.replace('&', "&amp;")
        .replace('"', "&quot;")
        .replace('\'', "&apos;")
        .replace('<', "&lt;")
        .replace('>', "&gt;")
        .replace(' ', "&nbsp;")
        .replace('\n', "<br>");
}

bool match(const QString& text, const QString& regularExpression) {
    const QRegularExpression whole(QRegularExpression::anchoredPattern(regularExpression));
    return whole.match(text).hasMatch();
}
