/*
 * Declares the page for the monthly books: what it loads, how it fills cells and what a tap or a
 * return does. The business object makes the requests, and the page keeps the list that came back.
 */
#pragma once

#include "app/Services/Library/Monthly/ZQMonthlyPaymentBusiness.h"
#include "app/Shelf/CloudPages/ZQCloudBooksBaseViewController.h"

// The tab "VIP": the books that the user has taken from the monthly channel.
class ZQCloudMonthlyPaymentViewController : public ZQCloudBooksBaseViewController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    AsyncTask<> loadBooks() override;
    void didTapItem(int item) override;
    void openMonthlyBook(const Ref<ZQEBook>& row, const MonthlyPaymentMediaList& entry);
    void askToReturn(const QString& bookId);
    void returnBook(const QString& bookId);

    const Ref<ZQMonthlyPaymentBusiness> monthlyPaymentBusiness = make<ZQMonthlyPaymentBusiness>();
    // Replaced as a whole by loadBooks(). Item numbers are indexes into it, so the count, the
    // cells and the taps have to read this same list.
    QList<Ref<MonthlyPaymentMediaList>> books;
};
