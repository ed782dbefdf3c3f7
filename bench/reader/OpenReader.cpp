/*
 * Drives the application's reader from outside: opens a book, waits for what the screen shows and
 * closes the book again. The waiting all goes through runUntil, which does the work of the event
 * loop, so it has to be called on the main thread. The scroller found while opening is what the
 * other methods start from.
 */
#include "bench/reader/OpenReader.h"

#include "app/Services/OpenBooks/Kernel/ZQBookLayoutCache.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQFramework/Spare/UIView/Vistor.h"
#include "platform/core/Activity.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

namespace {
ZQContentScrollView* scrollerOnScreen() {
    ZQContentScrollView* found = nullptr;
    for (UIWindow* window : UIApplication::sharedApplication().windows())
        visit(window, [&](UIView* view, int) {
            if (auto* scroller = qobject_cast<ZQContentScrollView*>(view)) found = scroller;
        });
    return found;
}

ZQBaseReaderViewController* readerAround(UIResponder* responder) {
    // The walk has no end of its own: the responder must lie inside a reader.
    while (!qobject_cast<ZQBaseReaderViewController*>(responder))
        responder = responder->nextResponder();
    return static_cast<ZQBaseReaderViewController*>(responder);
}
}

OpenReader::OpenReader(const QString& path) {
    // A layout kept from an earlier run would spare the reader the work that is to be measured.
    ZQBookLayoutCache::deleteAllCaches();
    UIApplication::sharedApplication().delegate()->openURL(QUrl::fromLocalFile(path), {});
    runUntil([this] {
        scroller = scrollerOnScreen();
        return scroller && isDrawn(scroller->curContentPageView());
    });
}

OpenReader::~OpenReader() {
    waitForRest();
    readerAround(scroller.get())->close();
    // Lets go of the view before the last wait, so that this object doesn't keep it alive beyond
    // the closing.
    scroller = nullptr;
    waitForRest();
}

ZQKernel& OpenReader::kernel() const {
    return *qobject_cast<ZQPageView*>(scroller->curContentPageView())->kernel;
}

bool OpenReader::isDrawn(const UIView* page) {
    const auto* view = qobject_cast<const ZQPageView*>(page);
    return view && view->contentImageView->image();
}

void OpenReader::runUntil(const std::function<bool()>& condition) {
    const QDeadlineTimer deadline(60'000);
    while (!deadline.hasExpired()) {
        QCoreApplication::processEvents();
        UIScreen::mainScreen().picture();
        // Asked only after events and a frame, so a condition that already holds still costs one
        // round.
        if (condition()) return;
        // Half a millisecond leaves the processor to other threads without making the measured
        // times much coarser.
        QThread::usleep(500);
    }
    qFatal("The reader is stuck");
}

void OpenReader::waitForCount() const {
    runUntil([this] { return !kernel().isComputePages(); });
}

void OpenReader::waitForRest() {
    runUntil([] { return UIScreen::mainScreen().settle(0.01) && !Activity::isUnderWay(); });
}
