/*
 * Shows the loans and decides what a tap on one does. For a loan that still runs, the book is
 * opened or a record is made for its download; an ended one leads to renewOrBuyBook. A renewal is
 * written into the loan object already listed, while a purchase calls for fresh lists from the
 * server.
 */
#include "app/Shelf/CloudPages/ZQCloudBorrowBooksViewController.h"

#include "app/Links/StoreAnswer.h"
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"
#include "app/Services/Reading/LoanRenewal.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudBorrowBooksViewController)

ZQPromptMetadata ZQCloudBorrowBooksViewController::promptMetadataForError(int code) {
    // Only the empty list has its own text here; the login prompt comes from the base class.
    if (code != emptyResult) return ZQCloudBooksBaseViewController::promptMetadataForError(code);
    return {"blank_wodedushu_jieyue", "免费的便宜必须占！", toTheStore()};
}

Ref<UICollectionViewCell> ZQCloudBorrowBooksViewController::cellForItem(UICollectionView*,
                                                                        const NSIndexPath& path) {
    const ZQCloudBorrowBook& loan = *loans->borrowBooks[path.row];
    const auto cell = bookCell(loan.bookName, loan.coverPic);
    cell->bindEBook(getValidateEbookFromBookShelf(loan.productId));
    cell->nameLabel->setNumberOfLines(1); // the time left stands in the second line
    // The time left is worked out from the loan's start and duration whenever the cell is made, so
    // a reload brings it up to date.
    cell->subTitleLabel->setText(
        ZQBSCloudBookHelper::expiredTimeStringWithBorrowCreateTime(loan.start(), loan.duration()));
    return cell;
}

void ZQCloudBorrowBooksViewController::didTapItem(int item) {
    const Ref<ZQCloudBorrowBook> loan = loans->borrowBooks[item];
    // The first function makes a record for a book without a usable row, the second handles one
    // that has it. Each checks for an ended loan, so a book already on the phone doesn't open
    // after its time.
    shownCell(item).handleTap(
        getValidateEbookFromBookShelf(loan->productId), [&] { return recordToDownload(loan); },
        [&](const Ref<ZQEBook>& row) { loan->isExpired() ? renewOrBuyBook(loan) : openBook(row, this); });
}

// Returns null when there is nothing to download, having offered a renewal or told the user why.
// Expiry is checked first, so a loan that was returned and has also ended gets the offer.
Ref<ZQEBook> ZQCloudBorrowBooksViewController::recordToDownload(const Ref<ZQCloudBorrowBook>& loan) {
    if (loan->isExpired())
        renewOrBuyBook(loan);
    else if (loan->isReturnBook)
        ZQHUD::alertWithMessage("您已归还此书！", view());
    else
        return ZQCloudShelfHelper::eBookWithBorrowBook(*loan);
    return nullptr;
}

void ZQCloudBorrowBooksViewController::renewOrBuyBook(const Ref<ZQCloudBorrowBook>& loan) {
    const IapManager::Product book{.bookId = loan->productId,
                                   .title = loan->bookName,
                                   .author = loan->authorName,
                                   .cover = loan->coverPic};
    offerRenewal(book, this).continueWith(this, [this, loan](const IapManager::Result& ended) {
        // Owning the book shows in two ways: a purchase that has just succeeded, or an attempt
        // that fails with Owned because the account had the book before.
        const bool isOwned = ended.succeeded() ? ended.result().kind == IapManager::Bought
                                               : ended.error().code == IapManager::Owned;
        if (isOwned) { // it goes from this list to that of the bought books
            ZQCloudBooksManager::sharedManager().updateCloudBooks();
            return loadData({});
        }
        // A failure or another kind of result leaves the loan as it was.
        if (!ended.succeeded() || ended.result().kind != IapManager::Renewed) return;
        const auto answer = ended.result().answer;
        loan->creationDate = double(answer->createDate);
        // The deadline is derived from the new start: a createDate of 1000 and a borrowDuration of
        // 600 give 1600.
        loan->deadline = loan->creationDate + double(answer->borrowDuration);
        // Otherwise recordToDownload would go on refusing the renewed loan as returned.
        loan->isReturnBook = false;
        collectionView->reloadData();
    });
}

#include "moc_ZQCloudBorrowBooksViewController.cpp"
