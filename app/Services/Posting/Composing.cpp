/*
 * Carries out what pages for writing do as they close: asking before content is given up, telling
 * whether a draft was stored, announcing a new post and reporting a failed rating. Messages that
 * must outlast the page go through tellSoon, which depends on no page.
 */
#include "app/Services/Posting/Composing.h"

#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/core/UserDefaults.h"

void leaveComposingPage(UIViewController& page, bool hasContent, Leaving leaving) {
    if (!hasContent) return ZQRoute::route().popView(&page);
    page.view()->endEditing();
    const QString loss = leaving == Leaving::GivesUp ? "写下的内容不会保留。" : "";
    const auto question = askInPopup(&page, "提示", "确定要退出吗？" + loss,
                                     {{"取消"}, {"确定", [&page] { ZQRoute::route().popView(&page); }}});
    // What was on its way may arrive first, and the page goes by itself.
    QObject::connect(&page, &QObject::destroyed, question.get(), [question = question.get()] {
        // The question is the context of this connection, so its plain pointer is not used once it
        // has gone. One that was already answered is no longer presented and is left alone.
        if (question->isPresented()) question->dismissPopupControllerAnimated(true);
    });
}

void tellWhetherDraftIsSaved() {
    ZQHUD::alertWithMessage(UserDefaults::standard().synchronize() ? "您的内容保存成功" : "您的内容保存失败");
}

void announcePublishedPost(const QString& notification, const QString& barID, const QString& postID,
                           const QString& bookID) {
    const auto news = make<BarNotificationModel>();
    news->barID = barID;
    news->postID = postID;
    news->bookID = bookID;
    NotificationCenter::shared().post(notification, news.get());
}

void tellSoon(const QString& message) {
    // Waits half a second and has no context object, so the message also appears when the page
    // that caused it is destroyed meanwhile.
    if (!message.isEmpty()) mainQueueAfter(0.5, nullptr, [message] { ZQHUD::alertWithMessage(message); });
}

void tellFailedRating(const AsyncTask<>& rating) {
    rating.continueWithError(nullptr, [](const AsyncTask<>& failed) {
        if (const Error error = failed.takeError()) tellSoon("贴子已发布，评分失败：" + error.message);
    });
}
