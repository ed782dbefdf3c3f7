#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "app/ZQFramework/Store/Records/MediaType.h"

// Times are milliseconds since 1970, durations milliseconds.

class EBookModel;
class PaperBookModel;
class PublishEBookModel;
class YCEBookModel;

// What e-books and paper books share.
class BookBaseModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, mediaType, "?") // a MediaType
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, subTitle, "?")
    JSON_FIELD(QString, descs, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, recommandWords, "?")
    JSON_FIELD(QString, editorRecommend, "?")
    JSON_FIELD(QString, catalog, "?") // the table of contents as one text
    JSON_FIELD(qint64, score, "?")
    JSON_FIELD(qint64, reviewCount, "bookReviewCount?")
    JSON_FIELD(QString, authorId, "?")
    JSON_FIELD(QString, authorPenname, "?")
    JSON_FIELD(QString, authorIntroduction, "?")
    JSON_FIELD(QString, authorHeadPic, "?")
    JSON_FIELD(QString, categoryIds, "?")
    JSON_FIELD(QString, categorys, "?")
    JSON_FIELD(QString, channelId, "?")
    JSON_FIELD(qint64, wordCnt, "?")
    FIELD(qint64, clickCnt)
    JSON_FIELD(bool, isStore, "?") // the user has collected it
    JSON_FIELD(bool, freeBook, "?")
    FIELD(quint64, systemDate) // the server's time
public:
    ~BookBaseModel() override;

    EBookModel* ebookModel(); // null for another kind
    PaperBookModel* pbookModel();
};

class BookDetailPromotionModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, promotionStartTime)
    FIELD(qint64, promotionLeftTime)
    FIELD(qint64, promotionEndTime)
    FIELD(QString, promotionPic)  // for the cover's corner; may be empty
    FIELD(QString, promotionType) // "102": a sale for a limited time
    FIELD(QString, promotionName)
    FIELD(QString, promotionDesc)
    FIELD(QString, promotionAlias)     // a short label
    FIELD(QVariantMap, promotionPrams) // by which the promotion's other books are asked for
};

class EBookModel : public BookBaseModel {
    Q_OBJECT
    FIELD(QString, mediaId)
    FIELD(QString, saleId)
    FIELD(quint64, chapterCnt)
    FIELD(double, price) // fen; for a serial that is bought whole, bells
    JSON_FIELD(quint64, monthlyEndTime, "?")
    JSON_FIELD(bool, isMonthly, "isChannelMonth?") // read through a monthly subscription
    FIELD(bool, isWholeAuthority)
    FIELD(quint64, shelfStatus) // 0: off sale
    JSON_FIELD(QString, speaker, "?")
    FIELD(bool, canBorrow)
    JSON_FIELD(quint64, borrowDuration, "?")
    JSON_FIELD(quint64, borrowEndTime, "?")   // 0: never borrowed
    JSON_FIELD(quint64, paperMediaPrice, "?") // fen
    FIELD(quint64, lowestPrice)               // of the paper edition, fen
    JSON_FIELD(QString, paperMediaProductId, "?")
    FIELD(qint64, relationType) // a BookRelation
    FIELD(QList<Ref<BookDetailPromotionModel>>, promotionList)
    FIELD(QString, salePrice) // the regular price
    FIELD(bool, channelHall)  // it belongs to a VIP channel
public:
    YCEBookModel* ycEbook(); // null for another kind
    PublishEBookModel* pubEbook();

    bool isBorrowed() const { return borrowEndTime != 0; }
    bool isBorrowExpired() const;            // also when it was never borrowed
    quint64 durationForBorrowRemain() const; // by the server's
};

// A serial novel or a comic.
class YCEBookModel : public EBookModel {
    Q_OBJECT
    JSON_FIELD(quint64, hasNew, "?")
    FIELD(quint64, isFull) // it is finished
    FIELD(quint64, isSupportFullBuy)
    FIELD(bool, isChapterAuthority)
    JSON_FIELD(quint64, lastPullChapterDate, "?")
    JSON_FIELD(QString, lastChapterName, "?")
    JSON_FIELD(quint64, lastIndexOrder, "?")
    FIELD(quint64, priceUnit)             // bells for an episode, or for a thousand words
    JSON_FIELD(QString, cpShortName, "?") // shown as the publisher
};

class PublishEBookModel : public EBookModel {
    Q_OBJECT
    FIELD(bool, isSupportDevice)
    FIELD(QString, isbn)
    FIELD(quint64, publishDate)
    FIELD(QString, publisher)
    FIELD(QString, category)
    FIELD(qint64, fileSize) // 0: there is no file
    FIELD(qint64, freeFileSize)
    JSON_FIELD(qint64, bookSize, "?")
    FIELD(bool, isChannelMonth)
};

// Its prices are yuan.
class PaperBookModel : public BookBaseModel {
    Q_OBJECT
    Q_CLASSINFO("catalog", "content")
    Q_PROPERTY(double bs_price READ bs_price)
    FIELD(QString, productId)
    JSON_FIELD(bool, hasEbook, "?")
    JSON_FIELD(QString, ebookSaleId, "?")
    JSON_FIELD(QString, ebookMediaId, "?")
    FIELD(QString, isbn)
    JSON_FIELD(quint64, publishDate, "?")
    FIELD(QString, publisher)
    FIELD(double, originalPrice)
    JSON_FIELD(qint64, stockQuantity, "?")
    FIELD(qint64, stockStatus)
    FIELD(QString, paperWordCnt)
    FIELD(qint64, giveBellStatus) // 0: buying it gives bells
    FIELD(QString, extract)
    FIELD(qint64, paperTop) // its place in the ranking of rankCategory; 0: none
    FIELD(QString, rankCategory)
    FIELD(qint64, supportSevenDays)
    FIELD(qint64, isAuthorized)
    FIELD(qint64, isSupportCod)
    FIELD(qint64, isPresale)
    FIELD(double, price)
    JSON_FIELD(double, exclusivePrice, "?")          // on the phone; 0: none
    JSON_FIELD(double, promoPrice, "promotionPrice") // 0 or less: none
public:
    double bs_price() const; // the lowest
    bool isMobilePrice() const { return exclusivePrice != 0 && bs_price() == exclusivePrice; }
};

// What sells one or more e-books.
class SaleEntity : public ZQModel {
    Q_OBJECT
    JSON_FIELD(quint64, activityEndTime, "?")
    JSON_FIELD(quint64, activityPrice, "?")
    JSON_FIELD(quint64, activityType, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, desc, "?")
    FIELD(quint64, isStore)
    JSON_FIELD(QString, name, "?")
    FIELD(quint64, price)
    FIELD(QString, saleId)
    FIELD(quint64, type)
    JSON_FIELD(QList<Ref<EBookModel>>, books, "mediaList")
public:
    Ref<EBookModel> firstBook() const { return type == 1 ? nullptr : books.value(0); }
    ModelClass modelClassForElementDictionary(const QVariantMap& book) const override;
};

// A book that the readers of another one looked at too.
class AlsoViewBookModel : public ZQModel {
    Q_OBJECT
    Q_CLASSINFO("mediaType", "?")
    Q_PROPERTY(qint64 mediaType READ mediaType WRITE setMediaType)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(bool isEBook READ isEBook)
    FIELD(QString, title)
    FIELD(QString, coverPic)
    FIELD(QString, authorPenname)
    FIELD(QString, mediaId)
    FIELD(QString, saleId)
public:
    qint64 mediaType() const { return givenType ? givenType : MediaType::EBook; }
    void setMediaType(qint64 type) { givenType = type; }

    QString author() const { return authorPenname; }
    QString imageURL() const;
    bool isEBook() const { return mediaType() != MediaType::Paper; }

private:
    qint64 givenType = 0;
};
