/*
 * Runs a renewal from the login check to the words that the user sees at its end. offerRenewal
 * starts the purchase and hangs renewalEnded on it, which sorts the outcomes: owned already,
 * refused, bought instead, or renewed.
 */
#include "app/Services/Reading/LoanRenewal.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"

namespace {
void tellThatBookIsOwned(const QString& bookId, const QString& message) {
    const auto takeAsOwned = [bookId] {
        // Looked up when the user confirms, since the shelf may have changed while the alert was
        // open. Only a book still held as a loan is replaced.
        const auto book = ZQShelfInterface::eBookFromShelf(bookId);
        if (book && book->holding().right == Holding::Loan)
            ZQShelfInterface::overlayBorrowEBookWithEBook(*book);
        NotificationCenter::shared().post(BookShelfRefresh);
    };
    askInAlert(nullptr, "提示", message, {{"确定", takeAsOwned}});
}

void renewalEnded(const QString& bookId, const IapManager::Result& ended) {
    // Owning the book arrives as an error, so it must be picked out before the general refusal
    // below.
    if (ended.takeError().code == IapManager::Owned)
        return tellThatBookIsOwned(bookId, "您已经拥有此书，刷新看看");
    if (!ended.succeeded()) return IapManager::tellRefusal(ended.takeError());
    if (ended.result().kind == IapManager::Bought) return tellThatBookIsOwned(bookId, "支付成功，刷新看看");
    ZQHUD::alertWithMessage(wordsOfRenewal(ended.result()));
    NotificationCenter::shared().post(BookShelfRefresh);
}
}

IapManager::Result offerRenewal(const IapManager::Product& book, UIViewController* page) {
    if (UserInfo::sharedInstance().token.isEmpty()) {
        ZQHUD::alertWithMessage("请登录后续借");
        return IapManager::Result::cancelled();
    }
    const auto renewal = IapManager::defaultIapManager().renewBookWithProductId(book);
    if (page) showLoadingWhile(page, renewal);
    renewal.continueWith(nullptr,
                         [id = book.bookId](const IapManager::Result& ended) { renewalEnded(id, ended); });
    // The caller gets the purchase itself and can add its own continuation; the messages are
    // already taken care of here.
    return renewal;
}

bool ranOn(const IapManager::Purchase& renewal) {
    // A renewal that added no days means that the loan was still running.
    return renewal.kind == IapManager::Renewed && renewal.days == 0;
}

QString wordsOfRenewal(const IapManager::Purchase& renewal) {
    return ranOn(renewal) ? "这本书的借阅还没有到期" : "续借成功";
}
