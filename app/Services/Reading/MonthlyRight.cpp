#include "app/Services/Reading/MonthlyRight.h"

#include "app/Common/UserInfo.h"
#include "app/Links/UserPages.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

namespace {
constexpr qint64 longestTimeOffline = 86'400'000;
using Page = QPointer<UIViewController>;

void askToChoose(const QString& message, const QStringList& buttons, const std::function<void(int)>& chosen) {
    setAlertBlock(showWithTitle("提示", message, nullptr, 0, buttons[0], {buttons[1]}).get(),
                  [chosen](UIAlertView*, int button) { chosen(button); });
}

void announceShelfChange() { NotificationCenter::shared().post(BookShelfRefresh); }

void takeAsBought(const Ref<ZQEBook>& book, const QString& message) {
    if (book->type != ZQEBook::Borrowed)
        return askToChoose(message, {"取消", "下载"}, [book](int button) {
            if (button != 1) return;
            ZQShelfInterface::downloadAsBought(book);
            announceShelfChange();
        });
    ZQShelfInterface::overlayBorrowEBookWithEBook(*book);
    announceShelfChange();
}

void buyMonthlyPaymentBook(const Ref<ZQEBook>& book, const Page& page) {
    IapManager::defaultIapManager()
        .buyBookWithProduct({IapManager::productWithEBook(*book)}, {}, IapManager::WithoutRecharge)
        .continueWith(nullptr, [book, page](const IapManager::Result& purchase) {
            if (purchase.succeeded())
                takeAsBought(book, "购买成功");
            else if (purchase.error().code == IapManager::Owned)
                takeAsBought(book, "您已经拥有此书，是否现在下载到书架");
            else
                IapManager::tellRefusal(purchase.error(), page);
        });
}

void confirmRightNow(const Page& page) {
    if (!page) return;
    coverScreenWhile(page, MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON())
        .continueWith(nullptr, [](const AsyncTask<>& fetch) {
            ZQHUD::alertWithMessage(fetch.succeeded() ? "校验成功" : "校验失败");
        });
}
}

MonthlyRight::Verdict MonthlyRight::verdictFor(const ZQEBook& book) {
    if (book.monthlyPaymentType == 0) return Granted;
    if (book.userId != UserInfo::sharedInstance().userPubId) return OfAnotherUser;
    const qint64 serverTime = UserDefaults::standard().integer("SystemTime");
    if (book.monthlyPaymentEndTime < double(serverTime)) return Expired;
    const auto copy = ZQMonthlyPaymentBusiness::loadGetUserChannelBookListByLocalJSON();
    const auto isThisBook = [&](const auto& entry) { return entry->mediaId == book.bookId; };
    if (!copy || std::ranges::none_of(copy->mediaList, isThisBook)) return Returned;
    return QDateTime::currentMSecsSinceEpoch() - serverTime <= longestTimeOffline ? Granted : Unconfirmed;
}

void MonthlyRight::tellWhyNot(const Ref<ZQEBook>& book, UIViewController* controller) {
    const Page page = controller;
    const QStringList ways{"购买本书", "删除"};
    const auto buyOrDelete = [book, page](int button) {
        if (button == 0) return buyMonthlyPaymentBook(book, page);
        ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(book->bookId);
        announceShelfChange();
    };
    switch (verdictFor(*book)) {
    case Granted:
        break;
    case OfAnotherUser:
        AlertPopupController::showView(AlertPopupController::confirmView,
                                       QVariantMap{{"title", "提示"},
                                                   {"message", "此帐号没有阅读该书的权限。"},
                                                   {"left", ways[0]},
                                                   {"right", ways[1]}},
                                       AlertContentView::buttonCommand(nullptr, buyOrDelete));
        break;
    case Expired:
        askToChoose("您购买的频道包月已到期", ways, buyOrDelete);
        break;
    case Returned:
        askToChoose("此书已经被归还", ways, buyOrDelete);
        break;
    case Unconfirmed:
        askToChoose("为了更好的阅读体验，同步图书包月信息，请您联网检测包月权限",
                    {"开始校验(推荐)", "暂不校验(无法继续阅读)"}, [page](int button) {
                        if (button == 0) confirmRightNow(page);
                    });
    }
}
