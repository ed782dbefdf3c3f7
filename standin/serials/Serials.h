#pragma once

#include "standin/core/Row.h"

namespace standin {
// The files of a serial's chapters, from one place to another, as a zip archive. Those of a comic are
// archives themselves.
QByteArray chapterArchive(const Row& serial, qint64 firstPlace, qint64 lastPlace);
}
