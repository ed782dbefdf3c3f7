#pragma once

#include <QString>

// Books that arrive as files.
namespace ZQSandboxHelper {
// Takes a book into its import folder, under a name that is still free there. From inside the sandbox it is
// moved, from elsewhere copied, which takes its time: any thread may do it. Answers its new path; an empty
// text when that was not possible.
QString moveImportFileToDestinationPath(const QString& pathOrFileAddress);

// Refreshes the shelf. Many books may come at once, and then their titles and covers.
void announceImport();

// A file's name as a book can keep it: the names of its cover and others are made of it.
QString nameToKeep(const QString& fileName);

// An imported EPUB gets a picture beside it: its own cover, or the default one. Then the shelf is refreshed.
void writeCoverOfEpub(const QString& book);
QString coverPathOfEpub(const QString& book);
bool epubHasOwnCover(const QString& book);
}
