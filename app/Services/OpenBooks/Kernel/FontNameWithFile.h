#pragma once

#include <QString>

// The PostScript name of the font in the file; null when it is no font.
QString fontNameWithFile(const QString& path);
