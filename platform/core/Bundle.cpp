/*
 * Finds files in the resources folder beside the program and reads property lists from it.
 * Info.plist and the index of files are read on first use and then kept, so the first call must
 * come after QCoreApplication is made, and later changes to either go unseen.
 */
#include "platform/core/Bundle.h"

#include "platform/core/PropertyList.h"

#include <QCoreApplication>
#include <QDirIterator>
#include <QFileInfo>
#include <QHash>

namespace {
const QVariantMap& infoList() {
    static const QVariantMap list = PropertyList::readFile(Bundle::path() + "/Info.plist").toMap();
    return list;
}

// Where each file lies. Of files with one name the one that lies highest counts.
const QHash<QString, QString>& filesByName() {
    static const QHash<QString, QString> files = [] {
        QHash<QString, QString> found;
        QDirIterator all(Bundle::path(), QDir::Files,
                         QDirIterator::Subdirectories | QDirIterator::FollowSymlinks);
        while (all.hasNext()) {
            const QString path = all.next();
            QString& known = found[all.fileName()];
            // Fewer slashes lie higher: x/a.png wins over x/y/a.png. At equal depth the first one
            // found stays.
            if (known.isNull() || path.count('/') < known.count('/')) known = path;
        }
        return found;
    }();
    return files;
}
}

QString Bundle::path() { return QCoreApplication::applicationDirPath() + "/resources"; }
QString Bundle::identifier() { return info("CFBundleIdentifier").toString(); }
QString Bundle::version() { return info("CFBundleShortVersionString").toString(); }
QString Bundle::buildVersion() { return info("CFBundleVersion").toString(); }
QVariant Bundle::info(const QString& key) { return infoList().value(key); }

QString Bundle::pathForResource(const QString& name) {
    const QString direct = path() + '/' + name;
    // The direct path lets a name hold a subfolder, as in "x/a.png"; the index knows only bare
    // file names.
    return QFileInfo::exists(direct) ? direct : filesByName().value(name);
}

QVariant Bundle::propertyList(const QString& name) {
    const QString file = pathForResource(name + ".plist");
    return file.isNull() ? QVariant() : PropertyList::readFile(file);
}
