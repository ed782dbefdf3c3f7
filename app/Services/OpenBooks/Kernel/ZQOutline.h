#pragma once

#include "app/Services/OpenBooks/Kernel/ZQPageMedia.h"
#include "platform/core/Object.h"

#include <QVariantMap>

// One entry of a book's structure: a line of its table of contents, a content file, a chapter of a text, or a
// serial's chapter with what the seller says about it. Kernels and screens share the object; its fields
// change on the main thread only.
class ZQOutline : public Object {
    Q_OBJECT
    FIELD(QString, text)
    FIELD(int, level)    // 0 for the top
    FIELD(bool, isExist) // its content is there; true for a new one
    // The position among the book's content files; the kernel's `outlines` may leave one out, so it turns
    // this into a position there (positionInOutlines). Of a line of the contents: that of its file.
    FIELD(int, outlineIndex)
    FIELD(int, chapterIndex) // the position in the kernel's `chapters`
    FIELD(int, parentIndex)  // PDF: -1 for the top
    FIELD(qint64, startByte) // of a text's chapter
    FIELD(qint64, endByte)
    FIELD(int, startPageCount) // how many pages of the book come before it
    FIELD(int, pageCount)
    FIELD(int, elementCount)
    FIELD(QString, anchorLabel)
    FIELD(QString, documentPath)
    FIELD(int, pageIndex)    // where its anchor lies in its file
    FIELD(int, elementIndex) // likewise
    FIELD(QString, volumeId)
    FIELD(QString, chapterId)
    FIELD(bool, isFree)
    FIELD(bool, isTimeFree)
    FIELD(bool, isBought)         // by the user of now, on whichever phone
    FIELD(int, weightedTextCount) // -1 until it is counted
    FIELD(float, resourceSize)    // what there is to download, in megabytes
public:
    QList<ZQImageInfo> imageInfos; // the pages of a comic's chapter

    ZQOutline();

    // The title in traditional characters; null when there is no title.
    QString big5Text() const;
    QString description() const;

    // The form in which lists of chapters are kept on disk.
    QVariantMap archive() const;
    static Ref<ZQOutline> outlineWithArchive(const QVariantMap& archive);

private:
    mutable QString convertedText; // what big5 was made from
    mutable QString big5;
};
