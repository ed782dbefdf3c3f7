#pragma once

#include <QString>

// Where the reader and the shelf keep their files, all below Library/zqre. A folder is made when it is asked
// for, and is left out of backups.
namespace ZQSandbox {
QString databaseDirectory();
QString cssFilesDirectory();
QString fontFilesDirectory();
QString zqCorporationBooksDirectory(); // books of the store, and those that came with the application
QString importedTxtBooksDirectory();
QString importedPDFBooksDirectory();
QString importedEpubBooksDirectory(); // with their covers
QString pdfCoverCachePath();
QString epubCoverCachePath();
QString bookShelfHeaderCacheDirectory();

// Files in these folders.
QString openTimeCacheArrayPath();
QString guessYouLikeCacheDataPath();
QString freeForTodayCacheDataPath();
QString borrowForLimitTimeCacheDataPath();
}
