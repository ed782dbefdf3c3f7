/*
 * Shows an ordinary post whose body is a web view in the header, with comments below. The post is
 * loaded from buildUI, on login and for a zero cursor, and other cursors only fetch more comments.
 * Taps on books in the web view arrive through the bridge.
 */
#include "app/BookBar/Post/PostDetailController.h"

#include "app/Links/BookPages.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(PostDetailController)

void PostDetailController::buildUI() {
    BasePostController::buildUI();
    ADoffsetY = 40;
    configHeadView();
    bridge = make<JavaScriptBridge>(headerView->contentWebView.get(), WebAddress::mayCall);
    bridge->registerTapHandler("toProduct", this, [this](const QVariantMap& book) { toProduct(book); });
    loadPost();
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadPost(); });
}

void PostDetailController::loadData(const QVariant& cursor) {
    cursor.toInt() ? loadComments(cursor) : loadPost();
}

void PostDetailController::toProduct(const QVariantMap& book) {
    // Channel 0 means none and is passed on as empty text; 12 becomes "12".
    const qint64 channel = headerViewDetailModel->sourceChannelId;
    openLinkedBook(
        book, {.channelId = channel ? QString::number(channel) : "", .orderSource = OrderSource::bookList});
}

#include "moc_PostDetailController.cpp"
