#pragma once

#include <QStringList>
#include <QVariant>

// What the application brings along: the folder "resources" beside the program, described by its Info.plist.
namespace Bundle {
QString path();
QString identifier();
QString version();      // as people read it: "5.6.1"
QString buildVersion(); // one for each build
QVariant info(const QString& key);

// The file of this name with its extension, wherever it lies in the bundle; null when there is none.
QString pathForResource(const QString& name);
// The content of a property list by its name without extension; invalid when there is none.
QVariant propertyList(const QString& name);
}
