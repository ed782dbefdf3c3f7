#pragma once

#include <QString>

// Writes the files of a zip archive into a folder. False when one can't be read or written, or wants to lie
// outside the folder; what was written before stays. Nothing is written of an archive that would become far
// larger than any of books.
bool unpackArchive(const QString& archive, const QString& folder);
