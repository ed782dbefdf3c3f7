/*
 * Stores and returns page texts by address, each charged its length; one above the limit isn't
 * kept.
 */
#include "app/Services/WebPages/NSCache.h"

QString NSCache::objectForKey(const QString& address) const {
    const QString* html = texts.object(address);
    return html ? *html : QString();
}

void NSCache::setObject(const QString& html, const QString& address) {
    texts.insert(address, new QString(html), html.size());
}

#include "moc_NSCache.cpp"
