#pragma once

#include <QString>

// Fonts that the application keeps as files, made known to UIFont for as long as the program runs.
namespace FontFiles {
// The file is read when the font is first used; one that is no font is logged then.
void registerFont(const QString& name, const QString& path);
QString familyOfFont(const QString& name); // empty for a font without a usable file
}
