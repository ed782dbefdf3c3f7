#pragma once

#include "app/BookStore/Detail/Cells/StockViewModel.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/Services/StoreBooks/PaperBookModelViewModel.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Book/RecommendWords.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What the store knows of one book, and what the user may do with it there. The model holds all rows of the
// book's page, and is set anew whenever one of them changes.
class BookDetailBusiness : public ZQBusiness {
    Q_OBJECT
public:
    BookDetailBusiness();

    // Book type 3 is a paper book; of an e-book the answer tells the kind. No book is the error emptyResult.
    AsyncTask<> loadBookDetailWithSaleID(const QString& saleID, const QString& mediaID,
                                         const QString& channelID, qint64 bookType,
                                         const QString& orderSource = {});
    // All that stands around the book. What fails of it is only left out.
    void loadSideRows();
    AsyncTask<> loadStock(const Ref<Address>& region); // without one for the server's default address
    AsyncTask<> loadBar();
    void publishRows();

    Ref<BookViewModel> viewModel; // null until a book is loaded
    Ref<Deeds> deeds;             // what the user has done with it
    Ref<StockViewModel> stock;    // these are null until their answers have come
    Ref<GetMediaRecmdWordsRequest> recommendations;
    Ref<BarHotArticleRequest> bar;
    Ref<AlsoViewCellDataSource> alsoViewed;

    EbookModelViewModel* ebook() const { return qobject_cast<EbookModelViewModel*>(viewModel.get()); }
    PaperBookModelViewModel* paperBook() const {
        return qobject_cast<PaperBookModelViewModel*>(viewModel.get());
    }
    QString productID() const; // of this edition
    bool isInEbookCart() const;

    // New records for the shelf. A paper book's is that of its e-book.
    Ref<ZQEBook> ebookForDownload(bool trial, bool borrow) const;
    Ref<ZQEBook> ebookForMonthlyPaymentDownload(bool asMonthly) const;

    // A paper book on show goes into the cart in the chosen count.
    AsyncTask<> addToCart(const QString& channelID);
    AsyncTask<QString> buyAtOnce(const QString& channelID); // answers the cart that holds only this book
    AsyncTask<> borrow();
    AsyncTask<> obtainFree();
    void noteBought();
    void noteLoan(quint64 start, quint64 duration, quint64 serverDate);

    Q_SIGNAL void standingChanged(); // what the book is to the user: owned, lent, collected, in the cart

private:
    AsyncTask<> show(const Ref<BookViewModel>& book);
    void loadClickCount();
    void loadRecommendations();
    void followStar();
    void followBar();
    void followCarts();
    void updateStanding();
    QString withCount(const QString& productId) const;

    Subscription star;
};
