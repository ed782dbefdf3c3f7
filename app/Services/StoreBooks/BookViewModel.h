#pragma once

#include "app/Services/StoreBooks/BDHButtonStateMachine.h"
#include "app/ZQ50API/Book/BookRecords.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What the store knows of a book, as screens word it: its prices, its texts, the buttons that it has
// (EbookButtons.cpp), and its record for the shelf. What a kind of book doesn't have is empty.
class BookViewModel : public Object {
    Q_OBJECT
    OBSERVED(quint64, reviewCount, setReviewCount)
    OBSERVED(bool, canAddToCart, setCanAddToCart)
    FIELD(bool, isEbook)
    FIELD(bool, isBriefUnfolded)
    Q_PROPERTY(QString bookId READ bookId)
    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString brief READ brief)
    Q_PROPERTY(QString catalog READ catalog)
    Q_PROPERTY(QString serialStatus READ serialStatus)
    Q_PROPERTY(QString ebookPrice READ ebookPrice)
    Q_PROPERTY(QString pbookPrice READ pbookPrice)
    Q_PROPERTY(QString pbookOldPrice READ pbookOldPrice)
    Q_PROPERTY(QString pbookSalePrice READ pbookSalePrice)
    Q_PROPERTY(QString pbookDiscount READ pbookDiscount)
    Q_PROPERTY(QString discount READ discount)
    Q_PROPERTY(QString publisher READ publisher)
    Q_PROPERTY(QString publishDate READ publishDate)
    Q_PROPERTY(QString ISBN READ ISBN)
    Q_PROPERTY(QString wordNumber READ wordNumber)
    Q_PROPERTY(QString clickNumber READ clickNumber)
    Q_PROPERTY(QString bookSize READ bookSize)
public:
    virtual BookBaseModel& book() const = 0;
    virtual QString bookId() const = 0; // the e-book's, also of a paper book
    virtual ActionButtons actionButtons() const = 0;
    virtual QString catalog() const = 0;

    QString imageURL() const;
    QString title() const { return book().title; }
    QString author() const { return book().authorPenname; }
    double score() const { return book().score; }
    qint64 mediaType() const { return book().mediaType; }
    bool isCollect() const { return book().isStore; }
    virtual QString brief() const;

    virtual bool isAvailable() const { return true; } // it is on sale, and can be read here
    virtual bool hasAssociateBook() const { return false; }
    virtual bool isPreSale() const { return false; }
    virtual bool isMobilePrice() const { return false; }
    virtual QString rank() const { return {}; }
    virtual QString serialStatus() const { return {}; }

    virtual QString ebookPrice() const { return {}; }
    virtual QString pbookPrice() const { return {}; }
    virtual QString pbookOldPrice() const { return {}; }
    virtual QString pbookSalePrice() const { return {}; }
    virtual QString pbookDiscount() const { return {}; }
    virtual QString discount() const { return {}; }
    virtual QString salePrice() const { return {}; } // the regular one, in yuan
    virtual QList<Ref<BookDetailPromotionModel>> promotionList() const { return {}; }

    virtual QString publisher() const { return {}; }
    virtual QString publishDate() const { return {}; }
    virtual QString ISBN() const { return {}; }
    virtual QString wordNumber() const { return {}; }
    virtual QString clickNumber() const { return {}; }
    virtual QString bookSize() const { return {}; }

    // New records for the shelf. A paper book's is that of its e-book.
    virtual Ref<ZQEBook> ebookForDownload(bool trial, bool borrow) const;
    virtual Ref<ZQEBook> ebookForMonthlyPaymentDownload(bool) const { return ebookForDownload(false, false); }

protected:
    virtual QString saleIdOfEbook() const = 0;
    static QString discountText(double price, double reference);
};
