/*
 * Gives the paths below Library/zqre. The directory functions go through folder(), which has
 * ZQSandboxHelper make what is missing, and the file functions add a name to such a folder. Asking
 * for a path can therefore write to the disk, but a file it names need not exist yet.
 */
#include "app/ZQFramework/Store/ZQSandbox.h"

#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

namespace {
// Also when it can't be made: without it, what is kept or removed below would lie somewhere else on the disk.
QString folder(const char* name) {
    // The name may have several levels, as in "Books/Import/txt"; missing parents are made along
    // with the last one.
    const QString path = Sandbox::library() + "/zqre/" + name;
    if (!ZQSandboxHelper::createDirectoryAtPath(path)) LogError("the folder %1 can't be made", path);
    return path;
}

// The folder is made on the way, so a caller can write the file without preparing anything.
QString shelfHeaderFile(const char* name) { return ZQSandbox::bookShelfHeaderCacheDirectory() + '/' + name; }
}

QString ZQSandbox::databaseDirectory() { return folder("database"); }
QString ZQSandbox::cssFilesDirectory() { return folder("css"); }
QString ZQSandbox::fontFilesDirectory() { return folder("font"); }
QString ZQSandbox::zqCorporationBooksDirectory() { return folder("Books/zqCorBooks"); }
QString ZQSandbox::importedTxtBooksDirectory() { return folder("Books/Import/txt"); }
QString ZQSandbox::importedPDFBooksDirectory() { return folder("Books/Import/pdf"); }
QString ZQSandbox::importedEpubBooksDirectory() { return folder("Books/Import/epub"); }
QString ZQSandbox::pdfCoverCachePath() { return folder("caches/pdfCover"); }
QString ZQSandbox::epubCoverCachePath() { return folder("caches/epubCover"); }
QString ZQSandbox::bookShelfHeaderCacheDirectory() { return folder("caches/bookShelfHeaderCache"); }

// This file lies in caches itself, beside the folders for covers and shelf headers.
QString ZQSandbox::openTimeCacheArrayPath() { return folder("caches") + "/openTimeCacheArray5_0"; }

QString ZQSandbox::guessYouLikeCacheDataPath() { return shelfHeaderFile("guessYouLike"); }
QString ZQSandbox::freeForTodayCacheDataPath() { return shelfHeaderFile("freeForToday"); }
QString ZQSandbox::borrowForLimitTimeCacheDataPath() { return shelfHeaderFile("borrowForLimitTime"); }
