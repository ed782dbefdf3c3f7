/*
 * Measures how smoothly the shelf scrolls while a book of 200 MB comes in, by download or by
 * upload over WiFi. Each benchmark brings both ends of the transfer into this process and hands
 * scrollDuring two functions, one that starts the transfer and one that tells when it is over.
 * scrollDuring fills the shelf, takes the resting frame time and the memory as a base, and then
 * draws frames until the transfer ends. Afterwards each benchmark checks that the book really
 * arrived, since a failed transfer ends the scrolling too.
 */
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Shelf/Page/ZQBookShelfViewController.h"
#include "app/Shelf/WiFi/WiFiImportViewController.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "bench/OwnMemory.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIScreen.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QTcpSocket>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {
// The upload goes in pieces of one megabyte, so the size must stay a whole multiple of it for the
// announced Content-Length to hold: 200 pieces make 209,715,200 bytes.
constexpr qint64 megabyte = 1 << 20, bookSize = 200 * megabyte;

// Tops the library up to 60 books. Counting starts at the number already stored, so a second call
// adds nothing while those books are there. The shelf is reloaded afterwards because the books go
// straight into the database.
UICollectionView& fullShelf() {
    auto& tabs =
        static_cast<ZQTabBarController&>(*ZQRoute::route().navigationController()->viewControllers()[0]);
    auto& shelf = static_cast<ZQBookShelfViewController&>(*tabs.controllerAtIndex(ZQRoute::BookShelf));
    for (qsizetype number = ZQDatabaseManager::getAllEBooks().size(); number < 60; ++number) {
        const auto book = ZQEBook::buildEbook();
        book->name = book->bookId = book->importPath = QString("第%1卷.txt").arg(number);
        book->imported = 1;
        book->importType = ZQEBook::Txt;
        ZQDatabaseManager::insertModelWithObject(*book);
    }
    shelf.reloadBooks();
    return *shelf.collectionView;
}

// Scrolls the shelf up and down, first at rest and then while a transfer runs.
void scrollDuring(benchmark::State& state, const std::function<void()>& start,
                  const std::function<bool()>& isOver) {
    UICollectionView& shelf = fullShelf();
    int step = 0;
    const auto frame = [&] {
        QElapsedTimer time;
        time.start();
        // The offset swings between 2000 and 0 in steps of 20: step 1 gives 1980, step 100 gives 0
        // and step 200 gives 2000 again.
        shelf.setContentOffset({0, 20.0 * std::abs(++step % 200 - 100)}, false);
        QCoreApplication::processEvents();
        UIScreen::mainScreen().picture();
        return double(time.nsecsElapsed()) / 1e6;
    };
    // The 200 resting frames make one full swing. Each adds a two-hundredth of its time, so
    // `resting` ends as their mean.
    double resting = 0, sum = 0, worst = 0, frames = 0, peak = 0;
    while (step < 200)
        resting += frame() / 200;
    // Taken after the resting swing, so that what the shelf itself needs for scrolling isn't
    // counted as growth.
    const double memoryBefore = ownMegabytes();
    // The inner loop asks isOver before each frame, the first included, so start must have put the
    // transfer under way by the time it returns.
    for (auto _ : state)
        for (start(); !isOver(); ++frames) {
            const double time = frame();
            sum += time;
            worst = std::max(worst, time);
            peak = std::max(peak, ownMegabytes());
        }
    state.counters = {{"resting_frame_ms", resting},
                      {"frame_ms", sum / frames},
                      {"worst_frame_ms", worst},
                      {"frames", frames},
                      {"grown_mb", peak - memoryBefore}};
}

// Names the book by its path instead of carrying its bytes, so the answer itself holds none of the
// 200 MB.
struct LargeBook : WebServer::Exchange {
    static QString path() { return Sandbox::temporary() + "/large"; }
    WebServer::Answer answer(bool) override {
        return {.contentType = "application/octet-stream", .file = path()};
    }
};

void downloadWhileScrolling(benchmark::State& state) {
    QFile file(LargeBook::path());
    file.open(QFile::WriteOnly);
    // Growing the file gives it its full size without a buffer of that size in memory. Its content
    // doesn't matter here.
    file.resize(bookSize);
    WebServer seller;
    seller.exchangeFor = [](const auto&) { return std::make_shared<LargeBook>(); };
    // Port 0 lets the system pick a free port, which is read back for the address below.
    seller.start(0);
    const auto book = ZQEBook::buildEbook();
    book->bookId = "1";
    const auto handler = make<ZQDownloadHandler>(QString("http://127.0.0.1:%1/").arg(seller.port()));
    // Any state other than Downloading ends the scrolling, a failure as well, hence the check for
    // Downloaded after it.
    scrollDuring(
        state, [&] { ZQDownloadManager::defaultManager().startDownloadBookWithBook(book, handler); },
        [&] { return book->downloadState != ZQEBook::Downloading; });
    if (book->downloadState != ZQEBook::Downloaded) state.SkipWithError("The book has not come");
}

// Plays the browser on a thread of its own. The blocking waits of QTcpSocket work without an event
// loop, and the main thread stays free to scroll.
void uploadLargeText(quint16 port) {
    const QByteArray head =
        "--x0\r\nContent-Disposition: form-data; name=\"file\"; filename=\"large.txt\"\r\n\r\n";
    const QByteArray piece(megabyte, 'a'), tail = "\r\n--x0--\r\n";
    QTcpSocket browser;
    browser.connectToHost("127.0.0.1", port);
    // The announced length covers the part's head, the book and the closing boundary, and must
    // match what is written below to the byte.
    browser.write("POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nX-Requested-With: x\r\nContent-Type: "
                  "multipart/form-data; boundary=x0\r\n"
                  "Content-Length: " +
                  QByteArray::number(head.size() + bookSize + tail.size()) + "\r\n\r\n" + head);
    for (qint64 sent = 0; sent < bookSize; sent += megabyte) {
        browser.write(piece);
        // Empties the socket's buffer before the next piece, so the sender keeps about one
        // megabyte waiting and not the whole book, in a process whose memory is being measured. A
        // failed wait ends this inner loop.
        while (browser.bytesToWrite() > 0 && browser.waitForBytesWritten()) {
        }
    }
    browser.write(tail);
    // The socket closes when the function returns, so it first waits for the answer to begin, for
    // at most the default 30 seconds.
    browser.waitForReadyRead();
}

void uploadWhileScrolling(benchmark::State& state) {
    const auto page = instantiateController("sb://BookShelf/WiFiImportViewController");
    // The page is never shown, so its view is loaded by hand before the uploader is taken from it.
    page->loadViewIfNeeded();
    ZQHTTPUploaderManager& uploader = *static_cast<WiFiImportViewController&>(*page).uploader;
    uploader.startHTTPServer();
    const std::unique_ptr<QThread> browser(QThread::create(uploadLargeText, uploader.httpServerPort()));
    scrollDuring(
        state, [&] { browser->start(); }, [&] { return browser->isFinished(); });
    // A finished thread tells only that the sender is done. The stored record, found under the
    // file name sent in the form, shows that the book was taken in.
    if (!ZQDatabaseManager::getModelWithProductId<ZQEBook>("large.txt"))
        state.SkipWithError("The book has not come");
}
}

BENCHMARK(downloadWhileScrolling)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(uploadWhileScrolling)->Iterations(1)->Unit(benchmark::kMillisecond);
