#pragma once

#include "platform/core/Object.h"

#include <QColor>
#include <QDateTime>
#include <QPainterPath>

#include <optional>

struct Where;

// What a reader leaves in a book: the reading position, a bookmark, a note or an underline. A row of the
// table BookMarks, known by its owner, book, chapter and elements. Times are in seconds since 1970.
class ZQBookMark : public Object {
    Q_OBJECT
    FIELD(QString, bookId)
    FIELD(qint64, chapterIndex) // the outlineIndex of its content file
    FIELD(QString, chapterName)
    FIELD(qint64, elementStartIndex)
    FIELD(qint64, elementEndIndex) // -1 for a reading position, bookmarkEnd or less for a bookmark
    FIELD(QString, text)           // what is marked, in simplified characters
    FIELD(QString, noteText)
    FIELD(qint64, noteColorIndex)
    FIELD(qint64, type) // a Type
    FIELD(double, addTime)
    FIELD(double, modifyTime)
    FIELD(qint64, statusForSync)   // a Status
    FIELD(double, cloudModifyTime) // 0: it never reached the cloud
    FIELD(QString, noteInCloud)    // while it is out of step: the note that the cloud had before
    FIELD(QString, bookmodversion)
    // Whose it is, by the public id, and nothing that the cloud hears of. Empty: nobody's, as with early
    // versions, or while the keychain couldn't be read; all see it, and who changes it has it.
    FIELD(QString, userId)
    // How much of a picture lies above the place. It may be many times as high as the screen, as in comics.
    FIELD(double, shareAbove)
public:
    enum Type { ReadingPosition, Bookmark, Note, Underline };
    enum Status { New = 1, Modified, Deleted };
    static constexpr qint64 bookmarkEnd = -2; // so that no passage at the same place has its key

    int pageNum = 0; // for lists to show

    // Chapter, element and share of a picture; the later one is the greater.
    using Position = std::tuple<qint64, qint64, double>;
    Position position() const { return {chapterIndex, elementStartIndex, shareAbove}; }

    static Ref<ZQBookMark> curReadBookmarkWithBookID(const QString& bookId, qint64 chapterIndex,
                                                     qint64 elementStartIndex);

    // Null for an empty one.
    static Ref<ZQBookMark> bookMarkWithCloudDictionary(const QVariantMap& dictionary);
    QVariantMap toCloudDictionary() const;

    // Comics keep their page in place of an element.
    qint64 pageIndex() const { return elementStartIndex; }
    void setPageIndex(qint64 index) { elementStartIndex = index; }
    std::optional<double> placeInPicture() const { // a bookmark at its beginning is for all of it
        return type == ReadingPosition || shareAbove > 0 ? std::optional(shareAbove) : std::nullopt;
    }
    // Of a bookmark. One picture may have several, so each has an end of its own.
    void setPlaceInPicture(double share);

    QString big5Text() const; // in traditional characters; null when there is no text

    static const QList<QColor>& noteColors();
    QColor noteColor() const;
    void setNoteColorIndex(qint64 index); // ignores one that has no colour
    static qint64 lastSelectedColorIndex();
    static void setLastSelectedColorIndex(qint64 index);
    static QColor lastSelectedColor();

    // The owner's at the same place, else nobody's; null when there is none.
    Ref<ZQBookMark> storedRow() const;
    // Nobody's mark at the same place moves to the owner. False when it failed.
    bool claimPlace() const;
    // Becomes another user's, unless he has one at the same place that outlasts it. False when it failed.
    bool moveTo(const QString& user);
    void nameChapter(const QString& name); // of an older mark; nothing that the cloud hears of
    bool isInStep() const { return modifyTime <= cloudModifyTime; }

    // These save it as a change that the cloud has yet to hear of, and give it to the current user if it is
    // nobody's. False when it failed.
    bool saveAsNew(); // in place of a mark at the same place
    bool saveAsModified();
    bool saveAsDeleted();
    // What the cloud knows stays as a deleted row, until the cloud has heard of it. False when it failed.
    bool markAsDelete();

    QString addTimeStr(const QDateTime& now = QDateTime::currentDateTime()) const; // as it was first asked
    QString description() const;

private:
    bool outlasts(const ZQBookMark& other) const;
    QString owner() const; // the current user for nobody's
    Where place() const;
    void noteChange();
    bool change(const std::function<bool()>& write);

    mutable QString convertedText; // what big5 was made from
    mutable QString big5;
    mutable QString timeLabel;
};

// A note or an underline as it lies on a page.
class ZQReadNote : public ZQBookMark {
    Q_OBJECT
public:
    QList<QRectF> rects;

    QPainterPath rectPath() const; // of the rectangles that it had when first asked; empty without any

private:
    mutable QPainterPath path;
};

// The marks of one chapter.
struct ZQBookMarkGroup {
    qint64 chapterIndex = 0;
    QString chapterName;
    QList<Ref<ZQBookMark>> bookMarks;
};

// A text as early versions left it: they wrote "(null)" for none.
inline QString textOrEmpty(const QString& text) { return text.isEmpty() || text == "(null)" ? "" : text; }
