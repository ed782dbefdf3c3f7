/*
 * Shows the state of the Wi-Fi import on the phone and puts the received files on the shelf. The
 * server side reports through NotificationCenter. Each report updates lastEvent, comingFile or the
 * list, and then showState rewrites the labels. Progress has no notification of its own, so a
 * timer reads the counters of ZQHTTPActionHandler once a second. The server is started when the
 * screen appears or the app becomes active again, and stopped when the screen goes.
 */
#include "app/Shelf/WiFi/WiFiImportViewController.h"

#include "app/Services/Library/Covers/BookCoverView.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Shelf/Notifications.h"
#include "app/Shelf/WiFi/ZQHTTPActionHandler.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Timer.h"
#include "platform/ui/UIApplication.h"

#include <QFileInfo>

REGISTER_CLASS(WiFiImportViewController)

namespace {
// For the usage statistics.
void noteImportedBooks() {
    using namespace ZQDatabaseManager;
    // Nothing here narrows the figures to this visit: the counts go by file type and the sizes are
    // those of the whole import folders, as they stand when the screen is left.
    addTimedClick("wifiImportBookCountSize",
                  {{"deviceSerialNo", UIDevice::safe_identifier()},
                   {"txtCount", getNumberWithImportType(ZQEBook::Txt)},
                   {"pdfCount", getNumberWithImportType(ZQEBook::Pdf)},
                   {"txtSize", ZQSandboxHelper::folderSizeAtPath(ZQSandbox::importedTxtBooksDirectory())},
                   {"pdfSize", ZQSandboxHelper::folderSizeAtPath(ZQSandbox::importedPDFBooksDirectory())}});
}
}

// Every reaction registered through "on" ends in showState, so a handler need only change the
// fields. The path is an empty string for events that carry none, such as the deletion, which
// sends "bookname" instead.
void WiFiImportViewController::buildData() {
    const auto on = [this](const QString& name, const std::function<void(const QString& path)>& react) {
        NotificationCenter::shared().addObserver(this, name, [this, react](const Notification& event) {
            react(event.userInfo["path"].toString());
            showState();
        });
    };
    on(kWiFiTransferSuccessConnectedNotification, [this](const QString&) {
        // A browser may connect again after a book has arrived. The test for an empty lastEvent
        // keeps this weaker message from replacing the news about that book.
        if (lastEvent.isEmpty()) lastEvent = "电脑已连接";
    });
    // The path stays in comingFile after the upload is over. showState tells by the existence of
    // the file whether it is still coming.
    on(kWiFiTransferStartNotification, [this](const QString& path) { comingFile = path; });
    // The import has to be finished when this handler returns: ZQHTTPConnection::finishUpload
    // looks right after its post whether the file is still at the path, and tells the browser that
    // saving failed if it is.
    on(kWiFiTransferSuccessNotification, [this](const QString& path) {
        const Ref<ZQEBook> book = uploader->saveFileToDataBaseWithFilePath(path);
        lastEvent = book ? "已收到《" + book->name + "》" : "图书保存失败";
        listRefresh.ask();
    });
    on(kWiFiTransferDeleteBookNotification, [this](const QString&) { showBooks(); });
    // The uploader stops its server after a while in the background but doesn't start it again on
    // return. That is done here, provided that this screen is the one in sight.
    on(UIApplicationDidBecomeActiveNotification, [this](const QString&) {
        if (isOnScreen()) startServer();
    });
    // transferSize changes without any notice, so the percentage moves on by this timer. It also
    // brings the address up to date when the network comes or goes.
    Timer::every(1, this, [this](Timer&) { showState(); });
}

void WiFiImportViewController::buildUI() {
    ZQViewController::buildUI();
    tableView->setDataSource(this);
}

void WiFiImportViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    startServer();
    showBooks();
}

// Stopping comes first, so that no new upload can begin while the closing figures are gathered.
void WiFiImportViewController::viewDidDisappear(bool animated) {
    ZQViewController::viewDidDisappear(animated);
    uploader->stopHTTPServer();
    noteImportedBooks();
}

// May be called while the server runs, since startHTTPServer then returns at once. Its result
// isn't needed here: showAddress finds a failed start by the port 0.
void WiFiImportViewController::startServer() {
    uploader->startHTTPServer();
    showState();
}

void WiFiImportViewController::showAddress() {
    const QString address = uploader->address();
    // Matters only when the address is empty. A port other than 0 proves that the server runs, so
    // the network must be what is missing; with port 0 the server itself is named as the obstacle.
    const QString obstacle = uploader->httpServerPort() ? "未连接 Wi-Fi" : "传书服务无法启动";
    signView->setImage(UIImage::imageNamed(address.isEmpty() ? "wifi_import_off" : "wifi_import_on"));
    hintLabel->setText(address.isEmpty() ? "请让手机和电脑连接同一个网络" : "在电脑浏览器的地址栏中输入");
    addressLabel->setText(address.isEmpty() ? obstacle : address);
}

void WiFiImportViewController::showState() {
    showAddress();
    const ZQHTTPActionHandler& upload = ZQHTTPActionHandler::sharedInstance();
    // With 500000 of 2000000 bytes this gives 25. The divisor is at least 1 because fileSize is 0
    // until the first upload.
    const qint64 percent = upload.transferSize * 100 / std::max<qint64>(1, upload.fileSize);
    // True while the file lies in its upload folder. Once it has been imported, or its folder has
    // gone with the request, the label falls back to lastEvent.
    if (QFileInfo::exists(comingFile))
        stateLabel->setText(
            QString("正在接收 %1（%2%）").arg(QFileInfo(comingFile).fileName(), QString::number(percent)));
    else
        stateLabel->setText(lastEvent.isEmpty() ? "支持 EPUB、PDF 和 TXT，传书时请不要离开本页" : lastEvent);
}

void WiFiImportViewController::showBooks() {
    books = ZQDatabaseManager::getAllWiFiTransferEBooks();
    countLabel->setText(books.isEmpty() ? QString("还没有收到图书")
                                        : QString("已收到%1本").arg(books.size()));
    spaceLabel->setText("剩余空间 " + ZQSandboxHelper::fileSizeStr(double(ZQSandboxHelper::freeDiskSpace())));
    tableView->reloadData();
}

Ref<UITableViewCell> WiFiImportViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    enum Tag { Cover = 1, Name, Size };
    // Rows index the list that showBooks read last, so books and the table must change together,
    // as they do there.
    const ZQEBook& book = *books[path.row];
    const qint64 size = ZQSandboxHelper::fileSizeAtPath(ZQBookFileManager::filePathOfEBook(book));
    const Ref<UITableViewCell> cell = tableView->dequeueReusableCell("Book");
    static_cast<BookCoverView*>(cell->viewWithTag(Cover))->showBook(book);
    // The id serves as the title here because the browser's list shows the same one, as "name" in
    // getbooklist.
    static_cast<UILabel*>(cell->viewWithTag(Name))->setText(book.bookId);
    static_cast<UILabel*>(cell->viewWithTag(Size))->setText(ZQSandboxHelper::fileSizeStr(double(size)));
    return cell;
}

#include "moc_WiFiImportViewController.cpp"
