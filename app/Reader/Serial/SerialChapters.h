#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/core/AsyncTask.h"

// The chapter list of a serial, novel or comic.
namespace SerialChapters {
using List = QList<Ref<ZQOutline>>;

// With the headings of its volumes, as the phone has it; empty when it has none.
List known(const ZQEBook& book);
// The server's, which the phone then keeps. Fails when that has no chapter.
AsyncTask<List> load(const Ref<ZQReadBook>& book);
// The newer list for a book that is open with the older one, whose chapters keep their records. Empty when
// places would move, because the older one isn't its beginning: it then comes with the next opening.
List continued(const List& older, const List& newer);
List rowsOfAnswer(const QVariantMap& data, bool isCartoon); // leaves out chapters whose id is no plain name
List readable(const List& rows);                            // without the headings
bool isHere(const ZQOutline& chapter);                      // its file is on the phone
// Tells why there is no list, and then lets the reader close.
void showFailure(const Error& error, const Context& reader, const Block& close);

// Notes in the book whether it can be bought whole, and answers whether the user has it whole.
AsyncTask<bool> loadFlags(const Ref<ZQReadBook>& book);

// A row on the shelf that doesn't tell a comic leads here by the wrong reader. Whether the text is one; if
// so, its files get the names by which a comic is read.
bool takeForComic(const ZQOutline& chapter);

// Notes where its file is; one that isn't on the phone has its place with whoever uses that now.
void locate(const ZQEBook& book, ZQOutline& chapter, bool isComic);
QString filePath(const ZQEBook& book, const QStringList& chapterIds, const QString& suffix);
}
