#include "app/Reader/Actions/ReaderPurchase.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/UserPages.h"
#include "app/Reader/Serial/SerialChapters.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/services/Analytics.h"

namespace {
// A loan and a book of the subscription need no further download.
bool isOnPhoneWhole(const ZQEBook& book) {
    return book.type == ZQEBook::Borrowed || book.type == ZQEBook::Monthly;
}
}

void ReaderPurchase::payBtnClicked() {
    BuryPoint::modelWrap().tradeType = BuryPoint::TradeType::Read;
    willPay();
    Analytics::event("payment");

    const ZQEBook& book = *reader.book;
    IapManager& shop = IapManager::defaultIapManager();
    if (!SerialChapters::isSerial(book))
        dealBuyTask(
            shop.buyBookWithProduct({IapManager::productWithEBook(book)}, {}, IapManager::withoutRecharge));
    else if (book.supportFullBuy)
        dealBuyTask(shop.buyOriginalNovelWithProduct(IapManager::productWithEBook(book), {},
                                                     IapManager::withoutRecharge));
    else
        batchBuy();
}

void ReaderPurchase::dealBuyTask(const AsyncTask<QVariantMap>& purchase) {
    purchase.continueWith(this, [this](const AsyncTask<QVariantMap>& ended) {
        if (ended.error()) return showFailure(ended.error());
        if (ended.result().value("code").toInt() != IapManager::Bought) return;
        if (isOnPhoneWhole(*reader.book)) ZQHUD::alertWithMessage("购买成功");
        takeBook("购买成功", "是否现在下载到书架");
    });
}

void ReaderPurchase::showFailure(const Error& error) {
    if (error.code == IapManager::TooFewBells)
        showRechargeView();
    else if (error.code == IapManager::OffSale)
        showWithTitle("提示", "抱歉，该图书已经下架，您不能购买。");
    else if (error.code == IapManager::Owned)
        takeBook("提示", "您已经拥有此书，是否现在下载到书架");
    else if (!error.message.isEmpty())
        ZQHUD::alertWithMessage(error.message);
}

void ReaderPurchase::showRechargeView() { presentRechargePage(&reader); }

void ReaderPurchase::takeBook(const QString& title, const QString& question) {
    didOwn();
    ZQEBook& book = *reader.book;
    if (isOnPhoneWhole(book)) return ZQShelfInterface::overlayBorrowEBookWithEBook(book);
    const auto alert = showWithTitle(title, question, nullptr, 0, "取消", {"下载"});
    setAlertBlock(alert.get(), [self = QPointer(this)](UIAlertView* asked, int index) {
        if (self && index != asked->cancelButtonIndex()) self->downloadWholeBook();
    });
}

// The reader saves its book when it closes, and must be done with the file before that goes.
void ReaderPurchase::downloadWholeBook() {
    const Ref<ZQReadBook> read = reader.book;
    reader.close();
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(read->bookId);
    if (book) ZQShelfInterface::downloadAsBought(book);
}
