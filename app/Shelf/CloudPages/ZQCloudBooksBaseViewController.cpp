/*
 * Runs the loading cycle that the cloud shelf's tabs share. Opening the page, pulling the grid and
 * a login or logout all lead to loadData, which checks for a token, calls the subclass's loadBooks
 * and ends in showBooks. The page's error doubles as its prompt, with notSignedIn as the code for
 * the login prompt.
 */
#include "app/Shelf/CloudPages/ZQCloudBooksBaseViewController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/RefreshHeader.h"

namespace {
// Both ends are included: 36 to 43 gives eight pictures.
QList<UIImage> pullingPictures(int first, int last) {
    QList<UIImage> images;
    for (int number = first; number <= last; ++number)
        images << UIImage::imageNamed(QString("refresh_gray_%1").arg(number));
    return images;
}
}

void ZQCloudBooksBaseViewController::viewDidLoad() {
    CloudGridViewController::viewDidLoad();
    noCareAD = true;
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadData({}); });
    loadData({});
}

void ZQCloudBooksBaseViewController::buildUI() {
    CloudGridViewController::buildUI();
    // The weak pointer turns a pull into nothing once the page is gone, as the header doesn't own
    // it.
    const auto header = make<RefreshHeader>([page = QPointer(this)] {
        if (page) page->loadData({});
    });
    header->setImages(pullingPictures(1, 35), pullingPictures(36, 43));
    header->setBackgroundColor(Look::background());
    collectionView->addSubview(header);
}

void ZQCloudBooksBaseViewController::loadData(const QVariant&) {
    RefreshHeader* header = RefreshHeader::of(collectionView.get());
    if (needsToken && UserInfo::sharedInstance().token.isEmpty()) {
        // A pull may have started this, and no load follows that would stop the header.
        header->endRefreshing();
        return setError({ZQAPI::domain, notSignedIn});
    }
    // Takes away the login prompt left from before the login; other errors stay until the load has
    // ended.
    if (error().code == notSignedIn) setError({});
    // A pulled header already shows progress, so the separate loading sign is used only for the
    // other loads.
    const AsyncTask<> load = header->isRefreshing() ? loadBooks() : showLoadingWhile(this, loadBooks());
    // Runs after a failure too, so the header stops and showBooks can draw what is there.
    load.continueWith(this, [this, header](const AsyncTask<>& ended) {
        header->endRefreshing();
        if (ended.error()) ZQHUD::alertWithMessage(ended.takeError().message, view());
        showBooks();
    });
}

ZQPromptMetadata ZQCloudBooksBaseViewController::promptMetadataForError(int code) {
    if (code == notSignedIn) return {"login_first", "请先登录", {"登录", [] { openLoginPage(); }}};
    return CloudGridViewController::promptMetadataForError(code);
}

#include "moc_ZQCloudBooksBaseViewController.cpp"
