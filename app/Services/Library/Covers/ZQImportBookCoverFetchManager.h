#pragma once

#include "platform/core/AsyncTask.h"

#include <QSizeF>

// Writes the covers of imported books into their cache, one at a time and off the main thread. Sizes are in
// points. Each task ends on the main thread, and says whether the cover is there now.
namespace ZQImportBookCoverFetchManager {
AsyncTask<bool> fetchPDFCoverImage(const QString& bookName, const QSizeF& size); // its first page
AsyncTask<bool> fetchEpubCoverImage(const QString& bookName, const QSizeF& size);
}
