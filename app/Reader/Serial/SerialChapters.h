#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/core/AsyncTask.h"

// The chapter list of a serial, novel or comic.
namespace SerialChapters {
using List = QList<Ref<ZQOutline>>;

// With the headings of its volumes. From the server, or else from the cache; for a serial that is held whole
// the other way round. Fails when neither has a chapter.
AsyncTask<List> load(const Ref<ZQReadBook>& book);
List rowsOfAnswer(const QVariantMap& data, bool isCartoon); // leaves out chapters whose id is no plain name
List readable(const List& rows);                            // without the headings
// Tells why there is no list, and then lets the reader close.
void showFailure(const Error& error, const Context& reader, const Block& close);

// Notes in the book whether it can be bought whole, and answers whether the user has it whole.
AsyncTask<bool> loadFlags(const Ref<ZQReadBook>& book);

QString folder(const ZQEBook& book);
QString fileName(const ZQEBook& book, const QStringList& chapterIds, const QString& suffix);
QString filePath(const ZQEBook& book, const QStringList& chapterIds, const QString& suffix);
}
