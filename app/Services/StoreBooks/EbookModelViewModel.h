/*
 * Wraps the store's answer about an e-book for display, purchase and download. The getters keep no
 * copies: they reach through model to the first book of its sale entity at the time of the call,
 * so a change to that book shows at once. The base class covers identity, availability and
 * buttons, while its two subclasses supply price() and priceValue() from figures held in fen or in
 * bells.
 */
#pragma once

#include "app/Services/StoreBooks/BookViewModel.h"
#include "app/ZQ50API/Book/BookDetail.h"

// An e-book of either kind. It also serves as the product that is bought.
class EbookModelViewModel : public BookViewModel {
    Q_OBJECT
    FIELD(Ref<EBookDetailRequest>, model)
    Q_PROPERTY(QString saleId READ saleId)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(double priceValue READ priceValue)
    Q_PROPERTY(int count READ count)
public:
    // Asks the store. No book is the error ZQBusiness::emptyResult.
    static AsyncTask<Ref<EbookModelViewModel>> load(const QString& saleId, const QString& mediaId,
                                                    const QString& channelId = {},
                                                    const QString& orderSource = {});
    // Of the class that fits the answer's first book; null without one.
    static Ref<EbookModelViewModel> viewModelWithModel(const Ref<EBookDetailRequest>& answer);

    // Needs a model with a sale entity and a first book. viewModelWithModel() gives null for an
    // answer without a book, so no view model from there lacks one.
    EBookModel& book() const override { return *model->saleEntity->firstBook(); }
    QString bookId() const override { return book().mediaId; }
    QString saleId() const { return book().saleId; }
    int count() const { return 1; }
    virtual QString price() const = 0;
    virtual double priceValue() const = 0; // in bells

    // A purchase outweighs the shelf: with shelfStatus unset the book is still available to
    // somebody who has bought it.
    bool isAvailable() const override { return book().shelfStatus || hasBought(); }
    bool hasBought() const;
    QString catalog() const override;
    QString serialStatus() const override;
    QString wordNumber() const override;
    QString salePrice() const override { return book().salePrice; }
    QList<Ref<BookDetailPromotionModel>> promotionList() const override { return book().promotionList; }

    Ref<ZQEBook> ebookForDownload(bool trial, bool borrow) const override;
    Ref<ZQEBook> ebookForMonthlyPaymentDownload(bool asMonthly) const override;

    void updateBookModel();                                           // it has been bought
    void updateBookModelBorrrowInfo(quint64 start, quint64 duration); // in milliseconds
    QString textForRemain() const;

    ActionButtons actionButtons() const override; // new ones, by the book and the shelf as they are now
    ActionButtons actionButtonsForBookOnShelf(const ZQEBook* onShelf) const;

private:
    // An e-book is its own sale. A paper book answers the same question with the sale id of the
    // e-book that belongs to it.
    QString saleIdOfEbook() const override { return saleId(); }
};

// A published e-book; its prices are fen.
class PubEbookModelViewModel : public EbookModelViewModel {
    Q_OBJECT
public:
    // Holds only for a book whose pubEbook() isn't null, so the class has to fit the book.
    PublishEBookModel& published() const { return *book().pubEbook(); }

    bool isAvailable() const override;
    bool hasAssociateBook() const override { return !book().paperMediaProductId.isEmpty(); }
    // The cast drops a fraction and keeps the text to plain digits.
    QString price() const override { return QString::number(qint64(book().price)); }
    // The figure in fen is passed on undivided as bells: 900 stays 900 here, while ebookPrice()
    // shows it as 9 yuan.
    double priceValue() const override { return int(book().price); }
    QString ebookPrice() const override {
        return book().freeBook ? "免费" : ZQ50Formater::yuanText(book().price / 100);
    }
    QString discount() const override;
    // Dividing by 100.0 keeps the fen: 2950 gives 29.5 yuan.
    QString pbookPrice() const override { return ZQ50Formater::yuanText(book().paperMediaPrice / 100.0); }
    QString pbookSalePrice() const override { return ZQ50Formater::yuanText(book().lowestPrice / 100.0); }
    QString pbookDiscount() const override {
        return discountText(book().lowestPrice, book().paperMediaPrice);
    }
    QString publisher() const override { return published().publisher; }
    QString publishDate() const override;
    QString ISBN() const override { return published().isbn; }
    QString bookSize() const override;
};

// A serial or a comic; its prices are bells.
class YcEbookModelViewModel : public EbookModelViewModel {
    Q_OBJECT
public:
    // The counterpart of published(): ycEbook() must not be null.
    YCEBookModel& serial() const { return *book().ycEbook(); }

    QString price() const override;
    double priceValue() const override;
    QString ebookPrice() const override;
    // The paper edition is priced in fen here too, though the serial itself is priced in bells.
    QString pbookPrice() const override { return ZQ50Formater::yuanText(book().paperMediaPrice / 100.0); }
    QString publisher() const override { return serial().cpShortName; }
    QString clickNumber() const override;
};
