/*
 * Holds the paper cart as the server answers it, in a form its rows can show directly.
 * GetCartRequest carries a CartBody, whose products lie partly in its own list and partly in
 * collections; a product has promotions, and these have gifts. Products and gifts share one row
 * base, so a cell reads the same property names from both, and each class maps those names to its
 * own fields.
 */
#pragma once

#include "app/ZQ50API/Book/Stock.h"

// The paper cart. Its prices are yuan.

// What a row of it shows. The cell also reads "imageURL", "title", "author", "price", "originPrice", "count"
// and "max".
class PaperBookCartCellViewModel : public ZQModel {
    Q_OBJECT
    Q_CLASSINFO("editMode", "-")
    Q_CLASSINFO("checkable", "-")
    OBSERVED(bool, is_checked, setIs_checked) // for settling; in edit mode for deleting and collecting
    OBSERVED(bool, editMode, setEditMode)
    OBSERVED(bool, checkable, setCheckable)
    Q_PROPERTY(qint64 min READ min)
public:
    // A row can't go below one copy; taking a book out is a separate call, deleteItems.
    qint64 min() const { return 1; }
};

// A gift offered by a promotion. gift_id and item_giftid are not interchangeable: exchangeGift
// takes a gift id, removeGift an item gift id. The check mark is the inherited is_checked, tied
// here to "selected", where Product ties it to "isChecked".
class Gift : public PaperBookCartCellViewModel {
    Q_OBJECT
    Q_CLASSINFO("is_checked", "selected")
    JSON_FIELD(QString, gift_id, "giftId")
    JSON_FIELD(QString, item_giftid, "itemGiftid") // of the chosen one, in the cart
    JSON_FIELD(QString, gift_name, "giftName")
    JSON_FIELD(qint64, gift_product_medium, "giftProductMedium")
    JSON_FIELD(QString, img_url, "imgUrl?")
    JSON_FIELD(double, original_price, "originalPrice")
    JSON_FIELD(double, sale_price, "salePrice")
    JSON_FIELD(double, exchange_price, "exchangePrice?")
    JSON_FIELD(bool, can_be_selected, "canBeSelected")
    FIELD(qint64, count)
    FIELD(qint64, stock)
    FIELD(qint64, step)
    FIELD(bool, isPaperBook)

    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(QString originPrice READ originPrice)
    Q_PROPERTY(qint64 max READ max)
public:
    // Another name for the inherited mark, so it changes along with setIs_checked.
    bool selected() const { return is_checked(); }
    // Goes by the medium alone; the isPaperBook field is not consulted.
    bool isEBook() const { return gift_product_medium == 22; }

    QString imageURL() const { return img_url; }
    QString title() const { return gift_name; }
    // What the customer pays extra, not sale_price, always with two decimals: 5 shows as "5.00".
    QString price() const { return QString::number(exchange_price, 'f', 2); }
    QString originPrice() const { return QString::number(original_price, 'f', 2); }
    // The plain stock, whereas Product passes its stock through copiesToOrder.
    qint64 max() const { return stock; }
};

// A promotion as it applies to one product, with the gifts to choose from. Its id is needed
// besides the gift's and the item's when a gift is exchanged.
class Promotion : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, promotion_id, "promotionId")
    JSON_FIELD(QString, promotion_name, "promotionName")
    JSON_FIELD(qint64, promotion_type, "promotionType")
    JSON_FIELD(QString, start_time, "startTime")
    JSON_FIELD(QString, end_time, "endTime")
    JSON_FIELD(QList<Ref<Gift>>, gift_list, "giftList")
    FIELD(bool, is_checked)
public:
    static constexpr int giftExchange = 28; // one of the gifts comes for a small extra price
};

// A paper book in the cart. item_id names its row there and product_id the book. As is_checked
// changes its meaning in edit mode, selectedInNormalModel keeps the settling mark meanwhile;
// nothing in this class copies it over or back, so whoever switches the mode must do both.
class Product : public PaperBookCartCellViewModel {
    Q_OBJECT
    Q_CLASSINFO("is_checked", "isChecked")
    JSON_FIELD(quint64, batch_id, "batchId")
    JSON_FIELD(QString, creation_date, "creationDate") // when it came into the cart
    JSON_FIELD(QString, img_url, "imgUrl?")
    FIELD(bool, has_subsidy)
    JSON_FIELD(bool, is_ebook_gift, "isEbookGift")
    JSON_FIELD(bool, is_pre_sale, "isPreSale")
    JSON_FIELD(bool, is_stock_alarm, "isStockAlarm")
    JSON_FIELD(bool, is_vip, "isVip")
    JSON_FIELD(qint64, item_count, "itemCount")
    JSON_FIELD(QString, item_id, "itemId")
    JSON_FIELD(double, item_total_money, "itemTotalMoney")
    JSON_FIELD(qint64, max_limit_buy, "maxLimitBuy")
    JSON_FIELD(double, original_price, "originalPrice")
    JSON_FIELD(QString, product_id, "productId")
    JSON_FIELD(QString, product_name, "productName")
    JSON_FIELD(qint64, product_type, "productType")
    JSON_FIELD(QList<Ref<Promotion>>, promotion_list, "promotionList")
    JSON_FIELD(qint64, shop_id, "shopId")
    JSON_FIELD(QString, shop_name, "shopName")
    JSON_FIELD(QString, shop_url, "shopUrl")
    FIELD(qint64, stock)
    JSON_FIELD(double, promo_price, "promoPrice")
    JSON_FIELD(double, vip_price, "vipPrice")
    JSON_FIELD(double, sale_price, "salePrice")
    JSON_FIELD(double, dis_price, "disPrice")
    JSON_FIELD(double, mobile_exclusive_price, "mobileExclusivePrice?")
    JSON_FIELD(bool, selectedInNormalModel, "-") // waits here during edit mode

    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(QString originPrice READ originPrice)
    Q_PROPERTY(qint64 count READ count)
    Q_PROPERTY(qint64 max READ max)
public:
    // Starts from sale_price and takes promo_price or mobile_exclusive_price if either is above
    // zero and lower. vip_price and dis_price play no part.
    double bs_price() const; // the lowest that applies

    QString imageURL() const;
    QString title() const { return product_name; }
    // The row's author slot shows the shop's name.
    QString author() const { return shop_name; }
    // Computed anew on every read, so it follows the price fields: a sale price of 30 with a
    // promotion price of 25.5 shows "25.50".
    QString price() const { return QString::number(bs_price(), 'f', 2); }
    QString originPrice() const { return QString::number(original_price, 'f', 2); }
    qint64 count() const { return item_count; }
    // Depends on the pre-sale flag as well as on the stock, so the two must be read together.
    qint64 max() const { return copiesToOrder(stock, is_pre_sale); }
};

// A group of products. They are full Product rows, with the same marks and prices as those outside
// a group.
class Collection : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Product>>, product_list, "productList")
};

// The totals.
class Global : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, cart_prod_count, "cartProdCount")
    FIELD(qint64, paperBooksAllCount)
    JSON_FIELD(double, pay_amount, "payAmount")
    JSON_FIELD(qint64, product_count, "productCount") // of the checked ones
    JSON_FIELD(qint64, total_favor, "totalFavor")
    JSON_FIELD(double, total_money, "totalMoney")
};

// The cart's contents and totals. Code that needs every product must walk products and also the
// product_list of each collection.
class CartBody : public ZQModel {
    Q_OBJECT
    FIELD(QList<Ref<Product>>, products)
    FIELD(QList<Ref<Collection>>, collections) // further products
    JSON_FIELD(Ref<Global>, global_info, "globalInfo")
};

// Both fields read from "data": body takes the whole object, cartId one member of it.
class GetCartRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, cartId, "data.cartId")
    JSON_FIELD(Ref<CartBody>, body, "data")
};
