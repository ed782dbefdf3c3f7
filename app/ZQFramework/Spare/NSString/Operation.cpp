/*
 * Splits texts, and escapes them for HTML.
 */
#include "app/ZQFramework/Spare/NSString/Operation.h"

QStringList split(const QString& text, const QString& separator) {
    // Qt would split an empty text into one empty part.
    return text.isEmpty() ? QStringList() : text.split(separator);
}

QString htmlString(const QString& text) {
    QString html = text;
    // The ampersand goes first, or "&lt;" would become "&amp;lt;".
    return html.replace('&', "&amp;")
        .replace('"', "&quot;")
        .replace('\'', "&apos;")
        .replace('<', "&lt;")
        .replace('>', "&gt;")
        .replace(' ', "&nbsp;")
        .replace('\n', "<br>");
}
