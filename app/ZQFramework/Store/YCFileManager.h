#pragma once

#include <QString>

// Files and folders for all of the application. What fails is logged.
namespace YCFileManager {
bool exist(const QString& path);
void mkdir(const QString& path);
void remove(const QString& path); // also a folder with all that is in it

QString bundleResourcePath(const QString& name); // null, and logged, when the application brings none
}
