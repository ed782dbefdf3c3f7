/*
 * Reads the query of an address into a map; a repeated name keeps its last value.
 */
#include "app/ZQFramework/Spare/NSString/URLEncode.h"

#include "platform/core/Log.h"

QVariantMap parameters(const QString& address) {
    QVariantMap found;
    // Without a question mark the whole text is taken as the query.
    const QString query = address.mid(qMax<qsizetype>(0, address.indexOf('?')));
    for (QString field : query.split('&', Qt::SkipEmptyParts)) {
        while (field.startsWith('?'))
            field.remove(0, 1);
        if (field.isEmpty()) continue;
        // Split before decoding, so an encoded "=" stays in its value; "a=1=2" has three parts and
        // is skipped.
        const QStringList parts = field.split('=');
        if (parts.size() == 2)
            found[URLDecodeString(parts[0])] = URLDecodeString(parts[1]);
        else
            LogError("Invalid http field <%1>", field);
    }
    return found;
}
