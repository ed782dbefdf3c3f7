/*
 * Judges a book of the monthly subscription and, when it can't be read, offers ways out. The
 * verdict needs no network: it compares the book's row, lastServersTime() and the stored channel
 * list. tellWhyNot asks for that verdict again and picks the question by it, and the answers lead
 * to a purchase, a deletion or a new fetch of the list. Purchase and deletion end in a change of
 * the shelf that is announced.
 */
#include "app/Services/Reading/MonthlyRight.h"

#include "app/Common/UserInfo.h"
#include "app/Links/UserPages.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/NotificationCenter.h"

namespace {
constexpr double longestTimeOffline = 86'400;
using Page = QPointer<UIViewController>;

void announceShelfChange() { NotificationCenter::shared().post(BookShelfRefresh); }

// A book that isn't lent has yet to be downloaded, so the user is asked. A lent one becomes his
// own in place, and just the part before the comma is shown: "您已经拥有此书，是否现在下载到书架" gives "您已经拥有此书",
// while "购买成功" has no comma and stays whole.
void takeAsBought(const Ref<ZQEBook>& book, const QString& message) {
    const auto download = [book] {
        ZQShelfInterface::downloadAsBought(book);
        announceShelfChange();
    };
    if (!book->holding().isLent())
        return void(askInAlert(nullptr, "提示", message, {{"取消"}, {"下载", download}}));
    ZQShelfInterface::overlayBorrowEBookWithEBook(*book); // it is here whole
    ZQHUD::alertWithMessage(message.section("，", 0, 0)); // without the question
    announceShelfChange();
}

void buyMonthlyPaymentBook(const Ref<ZQEBook>& book, const Page& page) {
    IapManager::defaultIapManager()
        .buyBookWithProduct({IapManager::productWithEBook(*book)}, {}, page)
        .continueWith(nullptr, [book](const IapManager::Result& purchase) {
            if (purchase.succeeded())
                takeAsBought(book, "购买成功");
            else if (purchase.takeError().code == IapManager::Owned)
                takeAsBought(book, "您已经拥有此书，是否现在下载到书架");
            else
                IapManager::tellRefusal(purchase.takeError());
        });
}

// Fetches the channel list that verdictFor reads, and tells how that went. The book isn't opened
// from here.
void confirmRightNow(const Page& page) {
    if (!page) return;
    coverScreenWhile(page, MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON())
        .continueWith(nullptr, [](const AsyncTask<>& fetch) {
            ZQHUD::alertWithMessage(fetch.takeError() || fetch.isCancelled() ? "校验失败" : "校验成功");
        });
}
}

// The order decides which reason the user gets: another user's book is OfAnotherUser even when it
// has expired too. A right that ends exactly at lastServersTime() still counts. Without a stored
// list the book is taken as returned.
MonthlyRight::Verdict MonthlyRight::verdictFor(const ZQEBook& book) {
    if (!book.holding().needsMembership || PlanRight::isBought(book)) return Granted;
    if (book.userId != UserInfo::sharedInstance().userPubId) return OfAnotherUser;
    if (book.holding().until < lastServersTime()) return Expired;
    const auto copy = ZQMonthlyPaymentBusiness::loadGetUserChannelBookListByLocalJSON();
    const auto isThisBook = [&](const auto& entry) { return entry->mediaId == book.bookId; };
    if (!copy || std::ranges::none_of(copy->mediaList, isThisBook)) return Returned;
    // A phone whose clock is wrong is not offline, and one that was set back is not confirmed for ever.
    const double offline = std::abs(serversTime() - lastServersTime());
    // With a last time of 1,000,000, a clock at 1,086,400 is still granted and one at 1,086,401 is
    // not. One set back to 900,000 is 100,000 away and must be confirmed too.
    return offline <= longestTimeOffline ? Granted : Unconfirmed;
}

void MonthlyRight::tellWhyNot(const Ref<ZQEBook>& book, UIViewController* controller) {
    // The answer may come after the page has gone, so the page is held weakly.
    const Page page = controller;
    const auto remove = [book] {
        ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(book->bookId);
        announceShelfChange();
    };
    const Answers ways{{"购买本书", [book, page] { buyMonthlyPaymentBook(book, page); }}, {"删除", remove}};
    switch (verdictFor(*book)) {
    case Granted:
        break;
    case OfAnotherUser:
        askInPopup(nullptr, "提示", "此帐号没有阅读该书的权限。", ways);
        break;
    case Expired:
        askInPopup(nullptr, "提示", "您购买的频道包月已到期", ways);
        break;
    case Returned:
        askInPopup(nullptr, "提示", "此书已经被归还", ways);
        break;
    case Unconfirmed:
        askInAlert(nullptr, "提示", "为了更好的阅读体验，同步图书包月信息，请您联网检测包月权限",
                   {{"开始校验(推荐)", [page] { confirmRightNow(page); }}, {"暂不校验(无法继续阅读)"}});
    }
}
