/*
 * Copies and prints a book by going through its properties by name, so that a field added to the
 * class is included in both.
 */
#include "app/Services/Library/Cloud/ZQBSCloudBook.h"

#include "platform/core/Properties.h"

Ref<ZQBSCloudBook> ZQBSCloudBook::mutableCopy() const {
    const auto copy = make<ZQBSCloudBook>();
    // The names are those of ZQBSCloudBook itself, so the copy of a ZQAppStoreBook is a plain
    // ZQBSCloudBook without isSync.
    for (const QString& name : ownProperties(ZQBSCloudBook::staticMetaObject))
        copy->setValueForKey(valueForKey(name), name);
    return copy;
}

QString ZQBSCloudBook::description() const {
    QStringList lines;
    for (const QString& name : ownProperties(ZQBSCloudBook::staticMetaObject))
        lines << name + ": " + valueForKey(name).toString();
    return lines.join('\n');
}

#include "moc_ZQBSCloudBook.cpp"
