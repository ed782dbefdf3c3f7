#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// The files of the books on the shelf. A name that would lead out of its folder names no file.
namespace ZQBookFileManager {
// The file or folder that the reader opens, also when it is missing; empty when the book can have none.
QString filePathOfEBook(const ZQEBook& book);

// Where chapters of a serial go. An account may have paid for them, and has a folder of its own within that
// of the book. Those of guests and of early versions lie in the book's, and are there for all.
QString chapterFolderOfBook(const QString& bookId);
QString folderOfChaptersForAll(const QString& bookId);
void giveChaptersForAllTo(const QString& userPubId, const QString& bookId);
void removeChaptersOfUser(const QString& bookId); // and those for all

// With all that is cached for it. Of a serial, the chapters of other accounts stay.
void removeEBookFileWithEBook(const ZQEBook& book);

QString mediaFolderOfBook(const QString& bookId); // copies of its films and sounds
void removePresetEbookFileWithEbook(const ZQEBook& book);

// A plain file is moved to the target's path, and stays when that fails. A zip is unpacked into the target as
// a folder, and goes in any case. A target that is not to be overwritten counts as success.
bool moveBookFile(const QString& source, const QString& target, bool isZip, bool overwrite = true);
}
