/*
 * Both functions percent-encode the UTF-8 bytes of a text. A percent sign is encoded too, so what
 * is already encoded changes again: "%20" becomes "%2520".
 */
#include "app/ZQFramework/Category/NSString/URLEncode.h"

#include <QUrl>

QString CFURLEncodeString(const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

QString URLEncodeString(const QString& address) {
    return QString::fromLatin1(QUrl::toPercentEncoding(address, "!*'();:@&=+$,/?#[]"));
}
