#pragma once

#include "app/ZQFramework/Store/Records/Holding.h"
#include "app/ZQFramework/Store/Records/MediaType.h"
#include "platform/core/Object.h"

// A book on the shelf. Times are in seconds since 1970.
class ZQEBook : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, bookId) // the store's product id; of an imported book its file's name
    FIELD(QString, saleId)
    FIELD(QString, name)
    FIELD(QString, cover) // its address
    FIELD(QString, author)
    FIELD(QString, press)
    FIELD(QString, pTime) // when it was published
    FIELD(qint64, rating)
    FIELD(qint64, type) // a Type; see holding()
    FIELD(double, downloadTime)
    FIELD(qint64, downloadState) // a DownloadState
    FIELD(double, firstReadTime)
    FIELD(float, readProgress) // from 0 to 1
    FIELD(qint64, isNew)
    FIELD(qint64, appStore) // bought in the application
    FIELD(double, lastReadTime)
    FIELD(float, downloadProgress) // from 0 to 1
    FIELD(double, operationTime)   // when it was last used in any way, by serversTime()
    FIELD(QString, user)           // whose it is
    FIELD(QString, userId)
    FIELD(qint64, categoryId)   // -1: none
    FIELD(qint64, groupId)      // -1: none
    FIELD(double, readInterval) // seconds of reading that the server has not been told of
    FIELD(qint64, imported)
    FIELD(qint64, importType) // an ImportType
    FIELD(qint64, importMode) // an ImportMode
    FIELD(QString, importPath)
    FIELD(double, borrowCreateTime)
    FIELD(double, borrowDuration)
    FIELD(qint64, borrowExpired)
    FIELD(QString, desc)
    FIELD(bool, isReceived)       // as a gift
    FIELD(qint64, cartoonState)   // a CartoonState: whether its file is a comic
    FIELD(qint64, ycCartoonState) // the same of an original comic, which is a serial
    FIELD(bool, landscapeMode)
    FIELD(bool, scrollHorizonal)
    FIELD(double, scaleRatio)
    FIELD(QString, docType)
    FIELD(QString, mediaType) // a MediaType, as text
    FIELD(QString, buttonName)
    FIELD(double, readFinishedTime)
    FIELD(qint64, hasPlayedFinishAnimation)
    FIELD(bool, isFollow)
    FIELD(bool, autoBuy)
    FIELD(bool, supportFullBuy)
    FIELD(qint64, monthlyPaymentType)
    FIELD(double, monthlyPaymentEndTime) // as the server gives it
    FIELD(qint64, chapterNewIndex)
    FIELD(QVariantList, promotionList)
public:
    enum Type { Trial, Bought, Borrowed, OtherTrial, WholeSerial, SerialByChapter, Monthly };
    enum DownloadState { NotDownloaded, Waiting, Downloading, Paused, Downloaded };
    enum ImportType { Preset = -1, Epub, Txt, Pdf };
    enum ImportMode { FromStore = -1, OverWiFi, FromDocuments, FromOtherApplication };
    enum CartoonState { NotProbed, NoCartoon, Cartoon };

    static Ref<ZQEBook> buildEbook();                          // a new one of the store
    static Type typeWhenOwned(qint64 mediaType, bool isWhole); // a serial may be held by chapter

    Holding holding() const;
    bool isTrial() const { return holding().right == Holding::Sample; }
    bool isSerial() const { return holding().isSerial; }
    bool isExpiredLoan() const;
    bool isLoanOver() const; // by its dates, whatever it has become since
    bool isComic() const { return cartoonState == Cartoon || isOriginalComic(); }
    bool isOriginalComic() const { return ycCartoonState == Cartoon; }

    int getBookType() const; // as jumps to the book carry it

    // Whether the user came to the end. It is kept apart from the shelf, and outlives the book there.
    bool readingFinished() const;
    void setReadingFinished(bool finished);

    QString description() const;
};
