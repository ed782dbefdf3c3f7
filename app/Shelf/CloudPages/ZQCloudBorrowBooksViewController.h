#pragma once

#include "app/Shelf/CloudPages/ZQBorrowBooksBusiness.h"
#include "app/Shelf/CloudPages/ZQCloudBooksBaseViewController.h"

// The tab "借阅": the user's loans with their time left. One that has ended is renewed or bought.
class ZQCloudBorrowBooksViewController : public ZQCloudBooksBaseViewController {
    Q_OBJECT
public:
    void buildData() override { business = loans; }
    ZQPromptMetadata promptMetadataForError(int code) override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(loans->borrowBooks.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    AsyncTask<> loadBooks() override { return loans->loadBorrowBooks(); }
    void didTapItem(int item) override;
    Ref<ZQEBook> recordToDownload(const Ref<ZQCloudBorrowBook>& loan);
    void renewOrBuyBook(const Ref<ZQCloudBorrowBook>& loan);

    const Ref<ZQBorrowBooksBusiness> loans = make<ZQBorrowBooksBusiness>();
};
