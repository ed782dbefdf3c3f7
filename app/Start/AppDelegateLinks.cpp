/*
 * Handles what reaches the application from outside: opened links, pushes, local reminders and
 * shortcuts. A link goes to one taker after another, from book files over book pages to payments,
 * shares and speech, and the first that accepts it ends the search. Both ways to a book's page
 * meet in openBookDetail(), which uncovers the pages at once and pushes the new one only after
 * jumpDelay.
 */
#include "app/Shelf/Import/HandedOverBooks.h"
#include "app/Start/AppDelegate.h"

#include "app/Home/Advert/LaunchView.h"
#include "app/Home/Push/PushEntry.h"
#include "app/Services/Purchases/ZQPayService.h"
#include "app/Start/Shortcuts.h"
#include "app/UserCenter/Sign/SignLocalNotification.h"
#include "app/ZQ50API/PushChannel.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/UserDefaults.h"
#include "platform/services/Push.h"
#include "platform/services/Sharing.h"
#include "platform/services/Speech.h"
#include "platform/ui/UIApplication.h"

#include <QRegularExpression>
#include <QStringDecoder>

namespace {
constexpr double jumpDelay = 0.25; // the application has come to the front by then
constexpr int boughtBook = 2;

void openBookDetail(const QVariantMap& parameters) {
    uncoverPages();
    mainQueueAfter(jumpDelay, nullptr, [parameters] {
        ZQRoute::route().pushViewWithURL("sb://BookStore/BookDetailController", parameters);
    });
}

// Nothing when the escapes are broken or hold no text.
std::optional<QString> decoded(const QString& text) {
    // fromPercentEncoding() reports no error for a stray percent sign, so texts like "50%" or
    // "%4G" are turned away before it runs.
    static const QRegularExpression broken("%(?![0-9A-Fa-f]{2})");
    if (text.contains(broken)) return std::nullopt;
    QStringDecoder decoder(QStringDecoder::Utf8);
    const QString result = decoder(QByteArray::fromPercentEncoding(text.toUtf8()));
    // Well-formed escapes can still be no UTF-8: "%FF" passes the pattern and fails here.
    return decoder.hasError() ? std::nullopt : std::optional(result);
}

// Of several values the first.
QVariant single(const QVariant& value) {
    return value.typeId() == QMetaType::QVariantList ? value.toList().value(0) : value;
}

bool openBookWithQuery(const QVariantMap& query) {
    const QVariant product = single(query["productID"]), media = single(query["mediaID"]);
    if (!product.isValid() && !media.isValid()) return false;
    // The product's id stands in for a missing media id, but not the other way round:
    // "productID:1" gives mediaID 1 and saleOrProductID 1, "mediaID:2" gives mediaID 2 alone. Both
    // get bookType 2 unless the query has a type.
    QVariantMap parameters{{"mediaID", media.isValid() ? media : product},
                           {"bookType", query.contains("type") ? single(query["type"]).toInt() : boughtBook}};
    if (product.isValid()) parameters["saleOrProductID"] = product;
    openBookDetail(parameters);
    return true;
}

bool openProduct(const QString& link) {
    const QString mark = "//product//:";
    const qsizetype place = link.indexOf(mark);
    if (place <= 0) return false;
    const QString id = link.mid(place + mark.size());
    openBookDetail({{"saleOrProductID", id}, {"mediaID", id}, {"bookType", boughtBook}});
    return true;
}
}

bool AppDelegate::openURL(const QUrl& link, const QString&) {
    LaunchView::giveWay();
    if (link.isLocalFile()) return openBookFromThirdApps(link);
    // QUrl gives the host in lower case, so a comparison that minds the case would not match.
    const bool isPageLink = link.host().compare("openPage", Qt::CaseInsensitive) == 0;
    // The query stays encoded until it has been split, so that "%26" or "%3A" inside a value
    // doesn't cut it apart. A page link without either id goes on to the takers below.
    if (isPageLink && openBookWithQuery(dictionaryFromQuery(link.query(QUrl::FullyEncoded)))) return true;
    if (openProduct(link.toString())) return true;

    // Called before the condition, so that the payment service also sees links whose host alone
    // would settle the matter.
    const bool isPaid = ZQPayService::handleOpenURL(link);
    if (link.host() == "safepay" || isPaid || Sharing::handleOpenURL(link)) return true;
    return link.scheme().startsWith("isp") && Speech::handleOpenURL(link);
}

QVariantMap AppDelegate::dictionaryFromQuery(const QString& query) {
    QVariantMap values;
    for (const QString& pair : query.split('&')) {
        const QStringList parts = pair.split(':');
        if (parts.size() != 2) continue;
        const auto key = decoded(parts[0]), value = decoded(parts[1]);
        if (!key || !value) continue;
        // A new key starts as an invalid variant, which tells it from a known one. "a:1&a:2&a:3"
        // makes "1", then a list of "1" and "2", then one of all three.
        QVariant& known = values[*key];
        if (!known.isValid())
            known = *value;
        else if (known.typeId() == QMetaType::QVariantList)
            known = known.toList() << *value;
        else
            known = QVariantList{known, *value};
    }
    return values;
}

void AppDelegate::didReceiveRemoteNotification(const QVariantMap& payload) {
    LaunchView::giveWay();
    Push::handleNotification(payload);
    entryPushWithUserInfo(payload);
}

void AppDelegate::didRegisterForRemoteNotifications(const QByteArray& deviceToken) {
    Push::registerDeviceToken(deviceToken);
    Push::bindChannel().then(nullptr, [](const QVariantMap& channel) {
        if (!channel.contains("user_id")) return;
        const QString user = channel["user_id"].toString(), id = channel["channel_id"].toString();
        ZQ50API::getUpdateNotification(user, id);
        UserDefaults::standard().set("APNSUser_id", user);
        UserDefaults::standard().set("APNSChannel_id", id);
    });
}

void AppDelegate::didReceiveLocalNotification(const QVariantMap& userInfo) {
    UIApplication& application = UIApplication::sharedApplication();
    application.setApplicationIconBadgeNumber(std::max(0, application.applicationIconBadgeNumber() - 1));
    if (!userInfo.contains("SignInNotification")) return; // reminders of reading plans need no answer
    // In front, the reminder is shown over the current page; otherwise the reader is taken to the
    // sign page. LaunchTasks makes the state inactive around a tapped reminder to get the second
    // answer.
    if (application.applicationState() == UIApplication::Active)
        return SignLocalNotification::shareInstance().showSignLocalNotification();
    LaunchView::giveWay();
    uncoverPages();
    Shortcuts::gotoSignController();
}

void AppDelegate::performActionForShortcutItem(const QString& type) { Shortcuts::handleShortcutItem(type); }
