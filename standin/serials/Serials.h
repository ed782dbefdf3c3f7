#pragma once

#include "standin/core/Row.h"

namespace standin {
// The files of a serial novel's chapters, from one place to another, as a zip archive.
QByteArray novelArchive(const Row& serial, qint64 firstPlace, qint64 lastPlace);
}
