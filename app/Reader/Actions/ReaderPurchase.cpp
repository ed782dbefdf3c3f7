/*
 * Takes a tap on the buy button through to the whole book on the shelf. A serial that isn't sold
 * whole goes to batchBuy, a trial first has its membership looked up, and the others go straight
 * to buyBook. The outcome lands in purchaseEnded, which offers the download or, if the reader was
 * closed meanwhile, shelves the book without asking. willPay and didOwn are called unchecked on
 * these ways, so the screen must set them before the first tap.
 */
#include "app/Reader/Actions/ReaderPurchase.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInToBuy.h"
#include "app/Links/UserPages.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/services/Analytics.h"

ReaderPurchase::ReaderPurchase(ZQBaseReaderViewController& reader) : reader(reader) {
    // Somebody who owns the book may sign in while it is open.
    connect(&ZQCloudBooksManager::sharedManager(), &ZQCloudBooksManager::cloudBooksChanged, this, [this] {
        const Ref<ZQReadBook>& book = this->reader.book;
        // The signal can come before the screen has set didOwn, so here the block is tested. A
        // serial is left out whatever isBought says.
        if (didOwn && !book->isSerial() && ZQCloudBooksManager::isBought(book->bookId)) didOwn();
    });
}

void ReaderPurchase::payBtnClicked() {
    BuryPoint::modelWrap().tradeType = BuryPoint::TradeType::Read;
    willPay();
    Analytics::event("payment");

    const ZQEBook& book = *reader.book;
    // A serial with supportFullBuy passes this line and is bought like any other book. For the
    // rest, a no from mayBuyOrLogIn ends the tap here.
    if (book.isSerial() && !book.supportFullBuy) return mayBuyOrLogIn() ? batchBuy() : void();
    book.isTrial() ? buyUnlessMember() : buyBook();
}

// A sample may be older than the membership that opens its book.
void ReaderPurchase::buyUnlessMember() {
    using Book = Ref<EbookModelViewModel>;
    const QString& id = reader.book->bookId;
    coverScreenUntilLeft(&reader, EbookModelViewModel::load(id, id))
        .continueWith(this, [this](const AsyncTask<Book>& answer) {
            if (answer.isCancelled()) return;
            const Book known = answer.result();
            answer.takeError(); // the purchase has its own
            // Without a model there is no free offer to make, so the user can still buy. A book
            // already bought goes on to buyBook too, where the answer Owned leads to the download
            // question.
            if (!known || !known->book().isMonthly || known->hasBought()) return buyBook();
            const auto take = [this, whole = known->ebookForMonthlyPaymentDownload(true)] {
                reader.close(); // it saves its book then
                ZQShelfInterface::downloadBookWithEbook(whole);
            };
            askInAlert(this, "提示", "您是VIP会员，可以免费阅读全书，是否现在下载到书架",
                       {{"取消"}, {"免费下载", take}, {"仍要购买", [this] { buyBook(); }}});
        });
}

void ReaderPurchase::buyBook() {
    const ZQEBook& book = *reader.book;
    const auto purchase =
        IapManager::defaultIapManager().buyBookWithProduct({IapManager::productWithEBook(book)}, {}, &reader);
    keepWhile(&reader, purchase).continueWith(this, [this](const IapManager::Result& ended) {
        purchaseEnded(ended);
    });
}

void ReaderPurchase::purchaseEnded(const IapManager::Result& purchase) {
    // The store may answer after the page was popped. Then there is no reader to close and no
    // place for a question, so the next line finishes without takeBook.
    const bool isClosed = !reader.navigationController(); // meanwhile
    if (isClosed) return purchase.succeeded() ? shelveBook() : IapManager::tellRefusal(purchase.takeError());
    // Owned comes as an error but ends like a purchase, so it is sorted out before the other
    // refusals.
    if (purchase.takeError().code == IapManager::Owned)
        return takeBook("提示", "您已经拥有此书，是否现在下载到书架");
    if (!purchase.succeeded()) return IapManager::tellRefusal(purchase.takeError());
    // takeBook asks nothing when the whole file is already there, so success is announced here.
    // Otherwise the title of its question says it.
    if (reader.book->holding().isWholeFile()) ZQHUD::alertWithMessage("购买成功");
    takeBook("购买成功", "是否现在下载到书架");
}

void ReaderPurchase::shelveBook() {
    ZQHUD::alertWithMessage("《" + reader.book->name + "》购买成功");
    // The shelf's own entry is used, as the open one belongs to a closed reader. If there is none,
    // the message is all that happens.
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(reader.book->bookId);
    if (!book) return;
    book->holding().isWholeFile() ? ZQShelfInterface::overlayBorrowEBookWithEBook(*book)
                                  : ZQShelfInterface::downloadAsBought(book);
}

void ReaderPurchase::showRechargeView() {
    if (mayBuyOrLogIn()) presentRechargePage(&reader);
}

void ReaderPurchase::takeBook(const QString& title, const QString& question) {
    didOwn();
    ZQEBook& book = *reader.book;
    // Set before the reader closes, so that the type is saved with the book.
    if (book.isSerial()) book.type = ZQEBook::WholeSerial;
    if (book.holding().isWholeFile()) { // lent, or of a plan
        ZQReaderPlanManager::sharedReaderPlanManager().grantFullAuthority(book.bookId);
        return ZQShelfInterface::overlayBorrowEBookWithEBook(book);
    }
    askInAlert(this, title, question, {{"取消"}, {"下载", [this] { downloadWholeBook(); }}});
}

// The reader saves its book when it closes, and must be done with the file before that goes.
void ReaderPurchase::downloadWholeBook() {
    // An own reference keeps the book alive past close(), after which nothing of the reader is
    // touched.
    const Ref<ZQReadBook> read = reader.book;
    reader.close();
    const Ref<ZQEBook> shelved = ZQShelfInterface::eBookFromShelf(read->bookId);
    ZQShelfInterface::downloadAsBought(shelved ? shelved : Ref<ZQEBook>(read)); // a serial may be on no shelf
}
