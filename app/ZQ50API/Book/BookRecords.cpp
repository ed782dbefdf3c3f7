#include "app/ZQ50API/Book/BookRecords.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Log.h"

BookBaseModel::~BookBaseModel() { LogVerbose("%1(%2)", className(), static_cast<const void*>(this)); }

EBookModel* BookBaseModel::ebookModel() { return qobject_cast<EBookModel*>(this); }
PaperBookModel* BookBaseModel::pbookModel() { return qobject_cast<PaperBookModel*>(this); }
YCEBookModel* EBookModel::ycEbook() { return qobject_cast<YCEBookModel*>(this); }
PublishEBookModel* EBookModel::pubEbook() { return qobject_cast<PublishEBookModel*>(this); }

bool EBookModel::isBorrowExpired() const { return NSDate::isExpired(borrowEndTime); }

quint64 EBookModel::durationForBorrowRemain() const {
    const quint64 now = std::max(systemDate, quint64(serversTime() * 1000));
    return borrowEndTime > now ? borrowEndTime - now : 0;
}

double PaperBookModel::bs_price() const {
    double lowest = price;
    for (const double offer : {promoPrice, exclusivePrice})
        if (offer > 0) lowest = std::min(lowest, offer);
    return lowest;
}

ModelClass SaleEntity::modelClassForElementDictionary(const QVariantMap& book) const {
    const bool isPublished = book.value("mediaType").toInt() == MediaType::EBook;
    return isPublished ? modelClass<PublishEBookModel>() : modelClass<YCEBookModel>();
}

QString AlsoViewBookModel::imageURL() const {
    return ImageURLFormatter::normalizeCoverURL(coverPic, !isEBook());
}

#include "moc_BookRecords.cpp"
