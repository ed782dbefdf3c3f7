#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

// The e-book cart. Its prices are bells, of which a hundred make a yuan.

// One tier of a promotion: who spends so much, pays so much less.
class PromotionTips : public ZQModel {
    Q_OBJECT
    FIELD(qint64, minPrice)
    FIELD(qint64, discountedPrice)
    FIELD(QString, tip)
public:
    qint64 minRMBPrice() const { return minPrice / 100; }
    qint64 discountedRMBPrice() const { return discountedPrice / 100; }
};

class PromotionModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, code)
    FIELD(QString, name)
    FIELD(QString, shortName)
    FIELD(QString, columnCode) // of its web page
    FIELD(QString, sort)
    FIELD(QString, promotionDesc)
    FIELD(QString, iconUrl)
    FIELD(QString, productIds)
    FIELD(qint64, startTime)
    FIELD(qint64, endTime)
    FIELD(QList<Ref<PromotionTips>>, tips) // the lowest first
    // About the checked books that take part, in yuan.
    JSON_FIELD(double, totalPrice, "?")
    JSON_FIELD(double, payable, "?")
    Q_CLASSINFO("headPromotionDesc", "?")
    Q_CLASSINFO("footPromotionDesc", "?")
    OBSERVED(QString, headPromotionDesc, setHeadPromotionDesc)
    OBSERVED(QString, footPromotionDesc, setFootPromotionDesc)
public:
    bool isSpendThreshold() const { return code == "10000"; }
    void calculatePromotionPrice(); // payable and the two texts, from totalPrice
};

// One e-book.
class Products : public ZQModel {
    Q_OBJECT
    FIELD(QString, mediaId)
    FIELD(QString, saleId)
    FIELD(QString, cartId)
    JSON_FIELD(QString, bookTtitle, "title")
    FIELD(QString, authorPenname)
    FIELD(QString, coverPic)
    JSON_FIELD(QString, bookPrice, "price")
    FIELD(qint64, qutity)
    FIELD(quint64, creationDate) // when it came into the cart
    FIELD(QString, categoryIds)
    FIELD(QString, categorys)
    FIELD(QList<Ref<PromotionModel>>, promotionList)
    FIELD(bool, isPromotion) // it counts towards the spend threshold
    JSON_FIELD(bool, isOffSale, "?")
    Q_CLASSINFO("is_checked", "-")
    OBSERVED(bool, is_checked, setIs_checked)

    Q_PROPERTY(QString bookId READ bookId)
    Q_PROPERTY(int count READ count)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(QString originPrice READ originPrice)
    Q_PROPERTY(qint64 priceValue READ priceValue)
public:
    QString bookId() const { return mediaId; }
    int count() const { return 1; }
    QString title() const { return bookTtitle; }
    QString author() const { return authorPenname; }
    QString imageURL() const;
    QString price() const { return QString::number(priceValue()); }
    QString originPrice() const { return QString::number(priceValue() / 100.0, 'f', 2); } // in yuan
    qint64 priceValue() const { return bookPrice.section('.', 0, 0).toLongLong(); }
};

class ListShoppingCartRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, cartId, "data.cartId")
    JSON_FIELD(QList<Ref<Products>>, products, "data.products")
    JSON_FIELD(QList<Ref<PromotionModel>>, promotion, "data.promotion")
};
