/*
 * Carries the application from start to exit and turns requests from the command line into the
 * calls that a phone would make. Screens are opened through the route or as a new root, while
 * links, pushes and shortcuts go to the delegate that start() installs. waitUntilIdle() and
 * leave() both watch Activity, the one to see the screen at rest, the other to let last work
 * finish. end() comes after everything else, since it doesn't return.
 */
#include "app/Start/Launch.h"

#include "app/Services/Account/ZQLoginBusiness.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Activity.h"
#include "platform/core/Bundle.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Keychain.h"
#include "platform/core/Log.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIStoryboard.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "platform/ui/layoutfiles/LayoutPreview.h"
#include "platform/ui/text/CopiedText.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEventLoop>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>
#include <QThread>

#include <malloc.h>

namespace {
constexpr double quietTime = 0.4; // seconds without anything to do
constexpr double longestLeaving = 2;
constexpr int quietTurnsBeforeLeaving = 20; // a busy machine may take long for a turn, and leave work waiting
constexpr int longestTurn = 100;            // milliseconds of events

// Which of the main tabs shows the link's page; -1 for a page that is none.
int tabFor(const QString& link) {
    const auto& stack = ZQRoute::route().navigationController()->viewControllers();
    // value(0) is null for an empty stack, and the cast passes that on, so the loop doesn't run
    // and the answer is -1.
    const auto* tabs = qobject_cast<ZQTabBarController*>(stack.value(0).get());
    for (int index = 0; tabs && index < tabs->viewControllers.size(); index++) {
        if (UILink(*tabs->viewControllers[index]) == link) return index;
    }
    return -1;
}

// Ids are texts that read as numbers, which a command line can't tell apart.
QVariantMap fitting(QVariantMap parameters, const UIViewController& page) {
    // A page that isn't Routable names no schemes, and its parameters pass unchanged.
    const auto* routable = dynamic_cast<const Routable*>(&page);
    const Schemes schemes = routable ? routable->schemes() : Schemes();
    for (const auto& [name, scheme] : schemes.asKeyValueRange()) {
        const auto given = parameters.find(name);
        if (given == parameters.end() || scheme.accepts(*given)) continue;
        // A value becomes text only when the scheme refuses it as it is and accepts the text: the
        // number 123 turns into "123" for a page that wants a text. What fits neither way stays,
        // for objectionToScreen() to name.
        if (const QVariant text = given->toString(); scheme.accepts(text)) *given = text;
    }
    return parameters;
}
}

void Launch::start(const QVariantMap& options) {
    // With a heap for each thread, each keeps the freed pages' pictures: hundreds of megabytes after a while.
    mallopt(M_ARENA_MAX, 2);
    CrashNote::readThoseOfLastRun();
    UIApplication::sharedApplication().setDelegate(delegate);
    UIApplication::sharedApplication().launch(options, [this] {
        const auto window = make<UIWindow>();
        const QString storyboard = Bundle::info("UIMainStoryboardFile").toString();
        window->setRootViewController(UIStoryboard(storyboard).instantiateInitialViewController());
        window->makeKeyAndVisible();
        delegate->setWindow(window);
    });
}

// _Exit() runs no destructors or exit handlers and flushes no streams. What must outlive the
// process is therefore written by the calls before it, with fflush() for the open C streams.
void Launch::end(int status) {
    Actor::endClosed();
    UIApplication::sharedApplication().terminate();
    writeWhatWaitsForRoom();
    UserDefaults::standard().saveAtTheEnd();
    handCopiedToDesktop();
    Keychain::finish();
    DiskWrites::finish();
    std::fflush(nullptr);
    std::_Exit(status);
}

bool Launch::signIn(const QString& account, const QString& password) {
    const AsyncTask<> login = ZQLoginBusiness::signIn(account, password);
    QEventLoop loop;
    login.continueWith(&loop, [&](const AsyncTask<>&) { loop.quit(); });
    // A quit() that comes before exec() is lost, so the loop is entered only while the sign-in is
    // still under way.
    if (!login.isCompleted()) loop.exec();
    if (login.error()) LogError("cannot sign in: %1", login.error());
    return login.succeeded();
}

bool Launch::openScreen(const QString& link, const QVariantMap& parameters) {
    uncoverPages();
    if (const int tab = tabFor(link); tab >= 0) {
        // A main tab already exists, so it is brought back to its root instead of being built
        // again; the parameters are not used.
        ZQRoute::route().popToRootController(tab);
        return true;
    }
    const Ref<UIViewController> page = instantiateController(link);
    if (!page) return false;
    if (qobject_cast<UINavigationController*>(page.get())) { // a stack of its own
        delegate->window()->setRootViewController(page);
        return true;
    }
    ZQRoute::route().pushView(page, fitting(parameters, *page));
    // The push gives no answer of its own; whether the page now lies on top tells if it worked.
    return ZQRoute::route().navigationController()->topViewController() == page.get();
}

QString Launch::objectionToScreen(const QString& link, const QVariantMap& parameters) {
    const Ref<UIViewController> page = instantiateController(link);
    const auto* routable = dynamic_cast<const Routable*>(page.get());
    // Fitted in the same way as in openScreen(), so that a number which would have been accepted
    // there as text isn't complained about here.
    const QVariantMap given = page ? fitting(parameters, *page) : parameters;
    QStringList wanted;
    for (const auto& [name, scheme] : (routable ? routable->schemes() : Schemes()).asKeyValueRange()) {
        const bool isGiven = given.contains(name);
        // Wanted are the given values that don't fit and the missing ones that aren't optional. A
        // missing "mediaID" adds "--param mediaID=<...>" with the class that its scheme names.
        if (isGiven ? !scheme.accepts(given[name]) : !scheme.optional)
            wanted << QString("--param %1=<%2>").arg(name, scheme.paramClass);
    }
    return wanted.isEmpty() ? "There is no screen " + link
                            : QString("The screen %1 needs %2").arg(link, wanted.join(' '));
}

bool Launch::tapPushMessage(const QString& payload) {
    const QJsonDocument message = QJsonDocument::fromJson(payload.toUtf8());
    // Broken JSON and a bare array are both refused here, before the state is touched.
    if (!message.isObject()) return false;
    // A tapped message arrives while the application is on its way to the front.
    UIApplication::sharedApplication().setApplicationState(UIApplication::Inactive);
    delegate->didReceiveRemoteNotification(message.object().toVariantMap());
    UIApplication::sharedApplication().setApplicationState(UIApplication::Active);
    return true;
}

bool Launch::openURL(const QUrl& link) {
    if (delegate->openURL(link, {})) return true;
    // A file that can't be opened gets no second message.
    if (link.isLocalFile()) return false; // it has been told
    LogError("cannot open %1", link);
    ZQHUD::alertWithMessage("无法打开这个链接");
    return false;
}

void Launch::pickShortcut(const QString& type) { delegate->performActionForShortcutItem(type); }

void Launch::leave() {
    QElapsedTimer time;
    time.start();
    UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
    for (int quiet = 0; quiet < quietTurnsBeforeLeaving && time.nsecsElapsed() * 1e-9 < longestLeaving;) {
        QCoreApplication::processEvents(QEventLoop::AllEvents, longestTurn);
        // The quiet turns must follow one another, as work in any turn sets the count back to 0.
        // With the pause of 2 ms, 20 of them take at least 40 ms; constant work ends the wait
        // after about 2 seconds.
        quiet = Activity::isUnderWay() ? 0 : quiet + 1;
        QThread::msleep(2);
    }
}

// A name, or the path of a file that lies elsewhere.
bool Launch::showLayout(const QString& text) {
    const QFileInfo file(text);
    // For "/a/b/Cell.xib" the folder "/a/b" is added and "Cell" is looked up; a text that is no
    // existing path is taken as the name itself.
    if (file.exists()) LayoutFile::addFolder(file.absolutePath());
    const Ref<UIViewController> page = layoutPreview(file.exists() ? file.completeBaseName() : text);
    if (page) delegate->window()->setRootViewController(page);
    return bool(page);
}

bool Launch::waitUntilIdle(double seconds) {
    QElapsedTimer time, quiet;
    time.start();
    quiet.start();
    while (time.nsecsElapsed() * 1e-9 < seconds) {
        // Any movement or work starts the quiet time afresh. If the last of it ends after 1
        // second, the answer comes at about 1.4 seconds, provided that the limit is later.
        if (!UIScreen::mainScreen().settle(0.1) || Activity::isUnderWay()) quiet.restart();
        if (quiet.nsecsElapsed() * 1e-9 > quietTime) return true;
        QThread::msleep(2);
    }
    return false;
}
