/*
 * Opens a recent book when its status allows, and otherwise tries to renew its loan. The renewal
 * runs through buyExpiredBook to renewalEnded, which sorts the outcome: a renewed loan gets new
 * dates, a book that turns out to be owned replaces the lent copy, and failures go to
 * renewalFailed. Both successes end with BookShelfRefresh. At the start of the application a book
 * is opened but never renewed.
 */
#include "app/Services/Reading/RecentBookOpening.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/BookStatus.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/ZQReaderBookHandler.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"

namespace {
// The request counts in thousandths of the row's unit: a duration of 86,400,000 is stored as
// 86,400. The row is saved before the shelf is told, so that whoever reads it then finds the new
// dates.
void updataBorrowInfo(ZQEBook& book, const PurchaseRequest& loan) {
    book.borrowCreateTime = loan.createDate / 1000;
    book.borrowDuration = loan.borrowDuration / 1000;
    book.borrowExpired = false;
    ZQDatabaseManager::updateModelWithModelObject(book);
    NotificationCenter::shared().post(BookShelfRefresh);
}

// The lent copy is replaced when the alert is answered, whichever button that was, and not before.
void tellThatBookIsOwned(const Ref<ZQEBook>& book, const QString& message) {
    setAlertBlock(showWithTitle("提示", message).get(), [book](UIAlertView*, int) {
        ZQShelfInterface::overlayBorrowEBookWithEBook(*book);
        NotificationCenter::shared().post(BookShelfRefresh);
    });
}

void renewalFailed(const Ref<ZQEBook>& book, const Error& error) {
    switch (error.code) {
    case IapManager::Owned:
        return tellThatBookIsOwned(book, "您已经拥有此书，刷新看看");
    case IapManager::OffSale:
        showWithTitle("提示", "抱歉，该图书已经下架，您不能购买。", nullptr, 0, "关闭");
        return;
    // These two end without a word from here.
    case IapManager::TooFewBells:
    case IapManager::Declined:
        return;
    case IapManager::Network:
        ZQHUD::alertWithMessage("网络连接失败，请检查您的网络。");
        return;
    default:
        showWithTitle("提示", "交易未成功,请重新购买");
    }
}

void renewalEnded(const Ref<ZQEBook>& book, const IapManager::Result& ended) {
    // The error has to be looked at first, as the result is read just for a renewal that went
    // through.
    if (ended.error()) return renewalFailed(book, ended.error());
    const QVariantMap result = ended.result();
    if (result["code"] == IapManager::Bought) return tellThatBookIsOwned(book, "支付成功，刷新看看");
    // Any other code ends here, so the request below is unpacked for a renewed loan alone; it must
    // be present then, as it is dereferenced.
    if (result["code"] != IapManager::Renewed) return;
    ZQHUD::alertWithMessage("续借成功");
    updataBorrowInfo(*book, *refIn<PurchaseRequest>(result["result"]));
}

void buyExpiredBook(const Ref<ZQEBook>& book, UIViewController& page) {
    const auto product = IapManager::productWithEBook(*book);
    showLoadingWhile(&page, IapManager::defaultIapManager().renewBookWithProductId(product, 0))
        .continueWith(&page, [book](const IapManager::Result& ended) { renewalEnded(book, ended); });
}
}

// The status is asked before the sign-in, so a readable book opens for a signed-out user too.
// Renewing needs an account.
void RecentBookOpening::readerBook(const Ref<ZQEBook>& book, UIViewController& page) {
    if (bookStatus(*book) == BookStatus::Readable)
        make<ZQReaderBookHandler>()->openBookWithEBook(book, &page);
    else if (UserInfo::sharedInstance().token.isEmpty())
        ZQHUD::alertWithMessage("请登录后续借");
    else
        buyExpiredBook(book, page);
}

void RecentBookOpening::reopenLastBook() {
    if (ZQBSUserDefaults::currentWhereToGoSetting() != ZQBSUserDefaults::LastReadBook) return;
    if (!ZQGlobal::isReadingWhenLastTerminate() || !ZQGlobal::isBookOpeningNormal()) return;
    const auto book = ZQShelfInterface::lastReadBook();
    // A last book whose loan has run out is passed over silently, with no renewal started unasked.
    if (book && bookStatus(*book) == BookStatus::Readable)
        make<ZQReaderBookHandler>()->openBookWithEBook(book, ZQRoute::route().navigationController());
}
