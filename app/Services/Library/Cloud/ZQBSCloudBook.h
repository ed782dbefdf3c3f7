#pragma once

#include "app/ZQFramework/Store/Records/BookRelation.h"
#include "platform/core/Object.h"

// A book that was bought in the phone's store. Times are in seconds.
class ZQBSCloudBook : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, bookID)
    FIELD(QString, bookName)
    FIELD(QString, bookCover)
    FIELD(qint64, bookScore)
    FIELD(qint64, commentCount)
    FIELD(QString, bookAuthor)
    FIELD(QString, publishDate)
    FIELD(QString, publisher)
    FIELD(QString, bookDescription)
    FIELD(QString, bookISBN)
    FIELD(double, paperPrice)
    FIELD(double, ebookPrice)
    FIELD(qint64, isBuy)
    FIELD(qint64, fullFileSize)
    FIELD(qint64, freeFileSize)
    FIELD(bool, isFree)
    FIELD(QString, categoryName)
    FIELD(qint64, categoryID)
    FIELD(QString, editorRecommend)
    FIELD(qint64, createTime)
    FIELD(qint64, downloadState) // a ZQBSSearchBook::DownloadState
    FIELD(qint64, isBorrow)
    FIELD(qint64, relationType) // a BookRelation
    FIELD(qint64, borrowCreateDate)
    FIELD(qint64, borrowDuration)
    FIELD(bool, isBorrowExpired)
    FIELD(qint64, isHidden)
public:
    Ref<ZQBSCloudBook> mutableCopy() const;
    QString description() const;
};

class ZQAppStoreBook : public ZQBSCloudBook {
    Q_OBJECT
    FIELD(bool, isSync) // the purchase is linked to the user's account
};

// A book as the search of the shelf lists it.
class ZQBSSearchBook : public Object {
    Q_OBJECT
    FIELD(QString, bookID)
    FIELD(QString, bookName)
    FIELD(QString, bookCover)
    FIELD(QString, bookAuthor)
    FIELD(QString, bookDescription)
    FIELD(qint64, downloadState)
    FIELD(qint64, relationType) // a BookRelation
    FIELD(qint64, borrowCreateDate)
    FIELD(qint64, borrowDuration)
    FIELD(bool, isBorrowExpired)
    FIELD(qint64, importType) // a ZQEBook::ImportType, or fromStore
    FIELD(qint64, type)       // a ZQEBook::Type
    FIELD(bool, isEbook)      // it is on the shelf
public:
    enum DownloadState { NotHere, Downloading, Paused, Downloaded };
    static constexpr int fromStore = 9999;
};
