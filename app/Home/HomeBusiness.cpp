#include "app/Home/HomeBusiness.h"

#include "app/Home/Notifications.h"
#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"

HomeBusiness& HomeBusiness::shareInstance() {
    static HomeBusiness* const shared = ::new HomeBusiness;
    return *shared;
}

HomeBusiness::HomeBusiness() {
    for (const QString& name : {HomeReceiveNewMsg, ZQReceivePushNotification, DeleteHomeMsgNotification,
                                UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { loadHomeInfo(); });
}

int HomeBusiness::getUnreadCountOfType(int kind) const {
    if (kind == BarUpdates) return HomeMsgStore::unReadHomeMsgCountWithType("bar");
    if (kind != Notifications) return 0;
    return ChatStore::unReadMsgCount() + HomeMsgStore::unReadHomeMsgCountWithType("notification");
}

void HomeBusiness::loadHomeInfo() {
    setModel(QVariantMap{{"notifUnreadCount", getUnreadCountOfType(Notifications)},
                         {"barUnreadCount", getUnreadCountOfType(BarUpdates)}});
}

void HomeBusiness::loadHomeHeaderInfo() {
    constexpr int mostBooks = 20;
    QList<Ref<ZQEBook>> books;
    for (const Ref<ZQEBook>& book : ZQShelfInterface::lastReadBooks(false, mostBooks))
        books.insert(books.size() % 2 ? books.size() : 0, book);
    setHeaderModel(books.isEmpty() ? QVariant() : QVariant::fromValue(books));
}

QString HomeBusiness::homeTimeProcess(const QString& time) {
    const QDateTime date = convertStringToDate(time);
    return date.isValid() ? ZQ50Formater::dateStringWithDate(date) : QString();
}

QDateTime HomeBusiness::convertStringToDate(const QString& time) {
    const QDateTime date = QDateTime::fromString(time, "yyyy-MM-dd HH:mm");
    return date.isValid() ? date : QDateTime::fromString(time, "yyyy/MM/dd HH:mm");
}

QString HomeBusiness::imageNameOfStatus(const ZQEBook& book) {
    if (book.imported == 1 && book.importType != ZQEBook::Preset) return {};
    if (book.isReceived) return "iphone_bookshelf_received";
    if (book.monthlyPaymentType) return "monthly_payment";
    if (book.type == ZQEBook::Trial) return "iphone_bookshelf_preview";
    if (book.type == ZQEBook::OtherTrial) return "iphone_bookshelf_other";
    if (book.type != ZQEBook::Borrowed) return {};
    return isBorrowExpired(book) ? "iphone_bookshelf_renew" : "iphone_bookshelf_borrow";
}

QString HomeBusiness::imageNameOfStatusBottom(const ZQEBook& book) {
    if (!book.imported) return {};
    return QStringList{"iPhone_BS_EpubTag", "iphone_bookshelf_txt", "iphone_bookshelf_pdf"}.value(
        book.importType);
}

bool HomeBusiness::isBorrowExpired(const ZQEBook& book) {
    return book.type == ZQEBook::Borrowed &&
           (book.borrowExpired ||
            ZQBSCloudBookHelper::isBorrowExpiredWithCreateDate(book.borrowCreateTime, book.borrowDuration));
}

void HomeBusiness::receiveActivityBell() {
    const auto push = messageDatabase().searchSingle<ZQPushModel>(Where("type ='activity' and isProcess =0"),
                                                                  "timestamp desc");
    if (!push) return;
    popupControllerWithPushModel(push);
    removeRecord(*push);
}

void HomeBusiness::popupControllerWithPushModel(const Ref<ZQPushModel>& push) {
    ReceiveBellView::offer(push, [push] { receiveBellWithModel(*push); });
}

void HomeBusiness::receiveBellWithModel(const ZQPushModel& push) {
    RewardClaim::send(push.column_msgId, [](const RawAnswer& answer) {
        constexpr double pauseBetweenOffers = 2;
        ZQHUD::alertWithMessage(answer.isAccepted() ? "领取成功" : "领取失败");
        mainQueueAfter(pauseBetweenOffers, nullptr, receiveActivityBell);
    });
}

#include "moc_HomeBusiness.cpp"
