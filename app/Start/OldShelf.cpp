/*
 * Carries the rows of an old book table over to today's shelf within one transaction. takeOver
 * reads the whole table first, notes which ids the shelf already has, then builds a ZQEBook from
 * each remaining row by column position and inserts it. An incomplete read or a failed insert ends
 * the work with false. Nothing is written before the reading is done, and dropping the old table
 * is the last step.
 */
#include "app/Start/OldShelf.h"

#include "app/ZQFramework/Category/ZQBookCover.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Bundle.h"
#include "platform/core/Log.h"

#include <QFileInfo>
#include <QJsonDocument>
#include <QSet>

namespace {
// Joined into the SQL text below, where a table's name can't be bound as a parameter, so it must
// stay a plain identifier.
const QString table = "ShelfBooksTable";
const QSizeF coverSize(168, 240); // in pixels

// A row, read by position: the names of the columns differ between versions.
struct OldRow {
    QVariantList values;

    // A place beyond the last column gives an invalid QVariant, so a shorter table reads as empty
    // text, 0 or an empty map.
    QString text(int place) const { return values.value(place).toString(); }
    qint64 whole(int place) const { return values.value(place).toLongLong(); }
    double real(int place) const { return values.value(place).toDouble(); }
    // Text that isn't a JSON object becomes an empty map, which readImport and readLoan take as
    // nothing to read.
    QVariantMap object(int place) const {
        return QJsonDocument::fromJson(text(place).toUtf8()).toVariant().toMap();
    }
};

// Nothing when they can't all be read.
std::optional<QList<OldRow>> rowsIn(Database& database) {
    // The rows come keyed by name; the names in cid order give each value its position back.
    QStringList columns;
    for (const auto& column : database.rows("SELECT name FROM pragma_table_info(?) ORDER BY cid", {table}))
        columns << column["name"].toString();
    const QVariant count = database.value("SELECT count(*) FROM " + table);
    QList<OldRow> rows;
    for (const auto& named : database.rows("SELECT * FROM " + table + " ORDER BY rowid")) {
        rows << OldRow();
        for (const QString& column : columns)
            rows.last().values << named[column];
    }
    // Shows up a read that broke off: 10 counted but 7 fetched answers nothing. An empty table has
    // 0 of both and is a valid, empty list.
    if (!count.isValid() || count.toLongLong() != rows.size()) return {};
    return rows;
}

bool isPreset(const QString& productId) {
    static const QVariantList presets = Bundle::propertyList("bookshelflistnew").toMap()["books"].toList();
    return std::any_of(presets.begin(), presets.end(), [&](const QVariant& book) {
        return book.toMap()["ProductID"].toString() == productId;
    });
}

void readImport(ZQEBook& book, const QVariantMap& import) {
    if (import.isEmpty()) return;
    book.imported = import["isImported"].toLongLong();
    book.importType = import["bookFileType"].toLongLong();
}

void readLoan(ZQEBook& book, const QVariantMap& loan) {
    if (loan.isEmpty()) return;
    book.borrowExpired = loan["borrowBookIsExpired"].toBool();
    book.borrowCreateTime = loan["borrowCreateDateKey"].toDouble();
    // The row holds the end of the loan, the book its length: created at 1000 and ending at 4000
    // gives 3000.
    book.borrowDuration = loan["borrowDeadDateKey"].toDouble() - book.borrowCreateTime;
}

Ref<ZQEBook> bookFrom(const OldRow& row) {
    const auto book = make<ZQEBook>();
    book->bookId = row.text(1);
    // Has to come before the download progress, which depends on it.
    if (row.text(2).isEmpty() && isPreset(book->bookId)) book->importType = ZQEBook::Preset;
    book->name = row.text(3);
    // Keeps what follows the last slash: "a/b/c.png" becomes "c.png".
    book->cover = row.text(4).section('/', -1);
    book->author = row.text(5);
    book->press = row.text(6);
    book->pTime = row.text(7);
    book->rating = row.whole(8);
    book->type = row.whole(9);
    book->downloadTime = row.real(10);
    book->downloadState = row.whole(11);
    book->firstReadTime = row.real(12);
    book->readProgress = float(row.real(13));
    book->isNew = row.whole(14);
    book->appStore = row.whole(15);
    book->lastReadTime = row.real(16);
    book->downloadProgress = book->importType == ZQEBook::Preset ? 1 : float(row.real(17));
    book->operationTime = row.real(18);
    book->user = row.text(19);
    book->userId = row.text(20);
    book->categoryId = row.whole(21) == 0 ? -1 : row.whole(21);
    book->readInterval = row.real(22);
    // May overwrite importType and sets imported, so the cover's test has to come after it. Only
    // preset and imported books keep the file name from the row; the others get an address made
    // from their id.
    readImport(*book, row.object(23));
    if (book->importType != ZQEBook::Preset && !book->imported)
        book->cover = ZQBookCover::ebookCoverURLStringWithProductID(book->bookId, coverSize);
    readLoan(*book, row.object(24));
    book->importPath = book->imported ? book->bookId : "";
    book->groupId = -1;
    return book;
}

QSet<QString> booksOnShelf() {
    QSet<QString> ids;
    for (const auto& book : ZQDatabaseManager::getAllEBooks())
        ids << book->bookId;
    return ids;
}
}

bool OldShelf::takeOver(Database& from) {
    if (!from.hasTable(table)) return true;
    Database& shelf = ZQDatabaseManager::getUsingDBHelper();
    const bool isTakenOver = shelf.transaction([&] {
        const auto rows = rowsIn(from);
        if (!rows) return false;
        const QSet<QString> known = booksOnShelf();
        for (const OldRow& row : *rows)
            if (!known.contains(row.text(1)) && !shelf.insert(*bookFrom(row))) return false;
        // Reached only when the inserts have worked. The databases are compared by address; a
        // separate old one keeps its table. A drop that fails makes the whole transaction fail.
        return &from != &shelf || shelf.dropTable(table);
    });
    if (!isTakenOver) LogError("the books of an early version could not be taken over");
    return isTakenOver;
}
