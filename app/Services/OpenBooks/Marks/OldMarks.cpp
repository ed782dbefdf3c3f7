/*
 * Turns the rows of an old table into ZQBookMark records. takeOver reads all rows first, finds a
 * chapter index for each, either through Contents, which loads the book, or from the stored
 * number, and has markOf build the record to save. The table is dropped only at the end, so a
 * false result before that leaves it in place.
 */
#include "app/Services/OpenBooks/Marks/OldMarks.h"

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/DateFormat.h"
#include "platform/core/records/Database.h"

namespace {
const QString table = "ZQBookMarkTable";

// Column names count without their case.
QVariant column(const QVariantMap& row, const QString& name) {
    // A missing column gives an invalid QVariant, which reads as 0 or as empty text, so tables
    // with fewer columns pass through the same code.
    for (auto [key, value] : row.asKeyValueRange())
        if (key.compare(name, Qt::CaseInsensitive) == 0) return value;
    return {};
}

// The content files of one book after another.
class Contents {
public:
    // Nothing when the book can't be read.
    std::optional<qint64> chapterOf(const QVariantMap& row) {
        open(column(row, "productId").toString());
        if (outlines.isEmpty()) return std::nullopt;
        const QString file = fullFileName(column(row, "chapterPath").toString());
        // The stored number stands only where no outline has the same file name; of several that
        // match, the last one counts.
        qint64 index = column(row, "chapterIndex").toLongLong();
        for (const auto& outline : outlines)
            if (fullFileName(outline->documentPath).compare(file, Qt::CaseInsensitive) == 0)
                index = outline->outlineIndex;
        return index;
    }

private:
    void open(const QString& id) {
        // The id is remembered before the book is opened, so one that fails isn't tried again for
        // its next row. Only the latest book is kept, and an empty id at the start finds no
        // outlines.
        if (std::exchange(bookId, id) == id) return;
        outlines.clear();
        // The id becomes part of a path below, so anything but a plain file name counts as a book
        // that can't be read.
        if (!isPlainFileName(id)) return;
        const auto kernel =
            ZQKernel::kernelByLoadingDocumentPath(ZQSandbox::zqCorporationBooksDirectory() + '/' + id);
        if (!kernel) return;
        // Copied before the document is unloaded; later rows of this book need nothing else from
        // it.
        outlines = kernel->outlines();
        kernel->unloadDocument();
    }

    QString bookId;
    QList<Ref<ZQOutline>> outlines;
};

void readNote(const QVariantMap& row, ZQBookMark& mark) {
    mark.elementStartIndex = column(row, "NoteStartIndex").toLongLong();
    mark.elementEndIndex = column(row, "NoteEndIndex").toLongLong();
    mark.text = column(row, "textForNote").toString();
    mark.noteText = textOrEmpty(column(row, "NoteText").toString());
    // Decided after textOrEmpty, so that a stored "(null)" makes an Underline and not a Note.
    mark.type = mark.noteText.isEmpty() ? ZQBookMark::Underline : ZQBookMark::Note;
}

void readPlace(const QVariantMap& row, ZQBookMark& mark) {
    const bool isBookmark = column(row, "type") == "BookMark";
    mark.type = isBookmark ? ZQBookMark::Bookmark : ZQBookMark::ReadingPosition;
    mark.elementStartIndex = column(row, "elementIndex").toLongLong();
    // The same ends that newer marks have, since the end is part of the key: bookmarkEnd is a
    // bookmark without a place in a picture.
    mark.elementEndIndex = isBookmark ? ZQBookMark::bookmarkEnd : -1;
    mark.text = column(row, "markText").toString();
    mark.noteText = "";
}

Ref<ZQBookMark> markOf(const QVariantMap& row, qint64 chapterIndex) {
    const auto mark = make<ZQBookMark>();
    mark->bookId = column(row, "productId").toString();
    // takeOver takes 1 off the stored number: 1 becomes 0, and a stored or missing 0 would be -1
    // without this limit.
    mark->chapterIndex = std::max<qint64>(chapterIndex, 0);
    mark->chapterName = column(row, "chapterName").toString();
    if (column(row, "type") == "BookNote")
        readNote(row, *mark);
    else
        readPlace(row, *mark);
    const QDateTime time = DateFormat::date(column(row, "time").toString(), "yyyy-MM-dd HH:mm:ss");
    mark->addTime = mark->modifyTime = time.isValid() ? double(time.toSecsSinceEpoch()) : 0;
    // A missing or zero status becomes New, the lowest that there is.
    mark->statusForSync = std::max<qint64>(column(row, "BookMarkTwo").toLongLong(), ZQBookMark::New);
    mark->cloudModifyTime = column(row, "BookMarkThr").toDouble();
    return mark;
}
}

bool OldMarks::takeOver(Database& database, bool findsChaptersByFile) {
    if (!database.hasTable(table)) return true;
    const QList<QVariantMap> rows = database.rows("SELECT * FROM " + table);
    // Fewer rows read than counted would be lost with the table, so it ends here before anything
    // is saved.
    if (database.value("SELECT count(*) FROM " + table) != rows.size()) return false;
    Contents contents;
    for (const QVariantMap& row : rows) {
        if (column(row, "noteType").toLongLong() > 0) continue;
        const std::optional<qint64> chapter =
            findsChaptersByFile ? contents.chapterOf(row) : column(row, "chapterIndex").toLongLong() - 1;
        // A row without a chapter is passed over and doesn't stop the others; a failed save does,
        // before the drop.
        if (chapter && !database.save(*markOf(row, *chapter))) return false;
    }
    return database.dropTable(table);
}
