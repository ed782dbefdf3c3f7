#include "app/Services/Posting/Composing.h"

#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"

void leaveComposingPage(UIViewController& page, bool hasContent) {
    if (!hasContent) return ZQRoute::route().popView(&page);
    page.view()->endEditing();
    const QVariantMap texts{
        {"title", "提示"}, {"message", "确定要退出吗？"}, {"left", "取消"}, {"right", "确定"}};
    const auto answered = AlertContentView::buttonCommand(&page, [&page](auto button) {
        if (button == AlertContentView::RightButton) ZQRoute::route().popView(&page);
    });
    AlertPopupController::showView(AlertPopupController::confirmView, texts, answered);
}

void announcePublishedPost(const QString& notification, const QString& barID, const QString& postID,
                           const QString& bookID) {
    const auto news = make<BarNotificationModel>();
    news->barID = barID;
    news->postID = postID;
    news->bookID = bookID;
    NotificationCenter::shared().post(notification, news.get());
}

void tellRewardSoon(const QString& message) {
    if (!message.isEmpty()) mainQueueAfter(0.5, nullptr, [message] { ZQHUD::alertWithMessage(message); });
}
