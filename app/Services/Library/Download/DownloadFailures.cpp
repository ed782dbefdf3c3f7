/*
 * Shows an alert when the download of a book fails while the given page is on screen. The
 * notification carries the book as its object and the details of the error as its user info.
 */
#include "app/Services/Library/Download/DownloadFailures.h"

#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/Notifications.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIViewController.h"

void tellOfDownloadFailures(UIViewController* page) {
    const auto tell = [page](const Notification& failure) {
        if (!page->isOnScreen()) return;
        const QString name = static_cast<ZQEBook*>(failure.object)->name;
        // A failed unpacking is posted without details: the code then reads as 0 and the default
        // message below is shown.
        if (failure.userInfo["code"].toInt() == ZQDownloadHandler::monthlyLimitReached)
            showWithTitle("提示", "VIP图书最多同时下载10本，请先在云书架归还一些，再下载《" + name + "》。");
        else
            ZQHUD::alertWithTitle("《" + name + "》下载失败",
                                  failure.userInfo.value("message", "图书文件已损坏，请重试").toString());
    };
    NotificationCenter::shared().addObserver(page, DownloadBookFileFailedNotification, tell);
}
