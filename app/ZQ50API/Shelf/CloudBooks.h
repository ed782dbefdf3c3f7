#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Store/Records/BookRelation.h"
#include "app/ZQFramework/Store/Records/MediaType.h"

// A book that the user holds at the seller's, and a row of the table "CloudBook".
class ZQCloudBook : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, authorId, "?")
    JSON_FIELD(QString, authorPenname, "?")
    JSON_FIELD(QString, category, "?") // "br" for a trial
    JSON_FIELD(QString, categoryIds, "?")
    JSON_FIELD(QString, categorys, "?")
    JSON_FIELD(QString, coverPic, "?")
    FIELD(double, creationDate) // when it came onto the cloud shelf, in milliseconds since 1970
    JSON_FIELD(QString, descs, "?")
    FIELD(quint64, fileSize)
    FIELD(quint64, freeFileSize)
    FIELD(bool, isFull) // bought whole, not chapter by chapter
    FIELD(bool, isHide)
    FIELD(bool, isStore)
    FIELD(bool, isSupportDevice)
    JSON_FIELD(QString, isbn, "?")
    FIELD(QString, mediaId)
    FIELD(quint64, mediaType)     // a MediaType
    FIELD(quint64, authorityType) // 1 for a serial that is held whole
    FIELD(QString, saleId)
    FIELD(quint64, shelfStatus)
    FIELD(QString, title)
    FIELD(quint64, relationType) // a BookRelation; below Gift the user's own acquisitions
public:
    bool isReadByChapter() const { return MediaType::isReadByChapter(mediaType); }
    bool isTrial() const { return category == "br"; }
    bool isBought() const { return relationType != BookRelation::NoLongerOwned && !isTrial(); } // or received

    friend bool operator==(const ZQCloudBook& a, const ZQCloudBook& b) { return a.mediaId == b.mediaId; }
};

// A loan. Times are in milliseconds since 1970.
class ZQCloudBorrowBook : public ZQModel {
    Q_OBJECT
    FIELD(QString, authorName)
    FIELD(QString, bookName)
    FIELD(quint64, borrowAuthorityId)
    JSON_FIELD(QString, categorys, "?")
    JSON_FIELD(QString, coverPic, "?")
    FIELD(double, creationDate)
    FIELD(quint64, custId)
    FIELD(double, deadline)
    JSON_FIELD(QString, descs, "?")
    JSON_FIELD(QString, deviceType, "?")
    FIELD(bool, isReturnBook)
    FIELD(double, lastModifiedDate)
    JSON_FIELD(QString, platformNo, "?")
    FIELD(QString, productId)
    FIELD(QString, saleId)
    Q_PROPERTY(QString validDays READ validDays)
public:
    QString validDays() const;
    bool isExpired() const;

    // In seconds, as the shelf keeps them.
    double start() const { return creationDate / 1000; }
    double duration() const { return (deadline - creationDate) / 1000; }

    friend bool operator==(const ZQCloudBorrowBook& a, const ZQCloudBorrowBook& b) {
        return a.productId == b.productId;
    }
};

class ZQCloudBookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQCloudBook>>, mediaList, "data.mediaList?")
    JSON_FIELD(QString, systemDate, "?")
};

class ZQCloudBorrowBookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQCloudBorrowBook>>, borrowList, "data.borrowList?")
    JSON_FIELD(QString, systemDate, "?")
};

namespace ZQ50API {
AsyncTask<Ref<ZQCloudBookRequest>> updateCloudBooks(qint64 lastRequestTime); // what has changed since
AsyncTask<Ref<ZQCloudBorrowBookRequest>> updateBorrowBooks(quint64 lastBorrowAuthorityId, quint64 pageSize);
AsyncTask<Ref<ZQ50Request>> updateBookHiddenState(const QStringList& bookIds, bool hides);
// Each entry has "categoryName", "lastChangedDate" and "books".
AsyncTask<Ref<ZQ50Request>> uploadShelfBooks(const QVariantList& entries, const QString& token);
}
